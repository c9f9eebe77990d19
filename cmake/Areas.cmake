# What CMakeLists.txt's tables are made of. Sources are found by pattern, so a new file needs no list;
# a folder that is absent or holds headers only becomes an interface library.

# Two precompiled headers: the standard library with what nearly every file includes of the platform, and the same with
# the test library. The core itself does without, which keeps its headers complete and warned about.
#
# ccache would tell them apart by their bytes, which name the work tree: no tree could use what another has compiled.
# CMakePresets.json has it take "...pch.sum" instead, a sum of the text that went in, and look past options behind
# -Xclang: here they only say where the precompiled header lies.
function(add_text_sum precompiled)
    set(header CMakeFiles/${precompiled}.dir/cmake_pch.hxx)
    add_custom_command(
        OUTPUT ${header}.pch.sum
        COMMAND bash -euo pipefail -c "${CMAKE_CXX_COMPILER} -std=c++20 ${CMAKE_CXX_FLAGS} -I'${CMAKE_SOURCE_DIR}/src' -include ${header} -E -x c++ /dev/null | sed 's|${CMAKE_SOURCE_DIR}/||g' | sha256sum >${header}.pch.sum"
        DEPENDS ${precompiled} ${header}.pch
        COMMENT "Summing up ${header}.pch"
        VERBATIM)
    add_custom_target(${precompiled}_sum DEPENDS ${header}.pch.sum)
endfunction()

function(add_precompiled_headers)
    file(GLOB core RELATIVE ${CMAKE_SOURCE_DIR}/src CONFIGURE_DEPENDS src/platform/core/*.h)
    list(TRANSFORM core REPLACE "(.+)" "<\\1>")
    set(common <algorithm> <array> <chrono> <cmath> <cstdint> <functional> <map> <memory> <optional> <set> <string>
        <string_view> <unordered_map> <utility> <vector> ${core} <platform/data/HashMap.h> <platform/loop/Timer.h>)
    file(CONFIGURE OUTPUT precompiled.cpp CONTENT "")
    add_library(precompiled OBJECT ${CMAKE_BINARY_DIR}/precompiled.cpp)
    target_precompile_headers(precompiled PRIVATE ${common})
    add_text_sum(precompiled)
    file(CONFIGURE OUTPUT precompiled_tests.cpp CONTENT "")
    add_library(precompiled_tests OBJECT ${CMAKE_BINARY_DIR}/precompiled_tests.cpp)
    target_precompile_headers(precompiled_tests PRIVATE ${common} <gmock/gmock.h>)
    target_link_libraries(precompiled_tests PRIVATE GTest::gmock) # for the same flags
    add_text_sum(precompiled_tests)
endfunction()

function(precompile target area)
    if(NOT area STREQUAL platform_core)
        target_precompile_headers(${target} REUSE_FROM precompiled)
        add_dependencies(${target} precompiled_sum)
    endif()
endfunction()

# area(NAME FOLDERS src/a src/b LINKS other_area PkgConfig::lib [WITHOUT pattern])
function(area name)
    cmake_parse_arguments(PARSE_ARGV 1 area "" "WITHOUT" "FOLDERS;LINKS")
    list(TRANSFORM area_FOLDERS APPEND "/*.cpp" OUTPUT_VARIABLE patterns)
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${patterns})
    if(area_WITHOUT)
        list(FILTER sources EXCLUDE REGEX "${area_WITHOUT}")
    endif()
    if(sources)
        add_library(${name} STATIC ${sources})
        target_link_libraries(${name} PUBLIC ${area_LINKS})
        precompile(${name} ${name})
    else()
        add_library(${name} INTERFACE)
        target_link_libraries(${name} INTERFACE ${area_LINKS})
    endif()
    foreach(folder IN LISTS area_FOLDERS)
        set_property(GLOBAL PROPERTY "area of ${folder}" ${name})
    endforeach()
endfunction()

# program(NAME path/main.cpp LIBRARIES...): an executable, once its main file exists.
function(program name main)
    file(GLOB found CONFIGURE_DEPENDS ${main})
    if(found)
        add_executable(${name} ${main})
        target_link_libraries(${name} PRIVATE ${ARGN})
        precompile(${name} ${name})
    endif()
endfunction()

# The area that a test folder mirrors: that of src/<folder>, else of the closest folder above it.
function(mirrored_area folder result)
    while(folder)
        foreach(candidate "src/${folder}" "${folder}")
            get_property(area GLOBAL PROPERTY "area of ${candidate}")
            if(area)
                set(${result} ${area} PARENT_SCOPE)
                return()
            endif()
        endforeach()
        get_filename_component(folder "${folder}" DIRECTORY)
    endwhile()
    set(${result} startup PARENT_SCOPE)
endfunction()

# Each folder below tests/ that holds .cpp files is one program, test-<folder with dashes>, and one test of ctest.
# A folder named bench holds the benchmarks of the folder above it.
# "test links of <folder>" (a global property set by test_links) adds libraries to those of the mirrored area, also for
# the folders below it that name none.
function(test_links folder)
    set_property(GLOBAL PROPERTY "test links of ${folder}" ${ARGN})
endfunction()

function(add_tests)
    add_custom_target(tests)
    add_custom_target(benchmarks)
    add_library(test_main STATIC EXCLUDE_FROM_ALL tests/main.cpp)
    target_compile_definitions(test_main PRIVATE WITH_LOOP)
    target_link_libraries(test_main PUBLIC platform_loop GTest::gmock)
    add_library(test_main_below_loop STATIC EXCLUDE_FROM_ALL tests/main.cpp)
    target_link_libraries(test_main_below_loop PUBLIC platform_core GTest::gmock)

    file(GLOB_RECURSE sources RELATIVE ${CMAKE_SOURCE_DIR}/tests CONFIGURE_DEPENDS tests/*.cpp)
    list(REMOVE_ITEM sources main.cpp)
    set(folders "")
    foreach(source IN LISTS sources)
        get_filename_component(folder ${source} DIRECTORY)
        list(APPEND folders "${folder}")
    endforeach()
    list(REMOVE_DUPLICATES folders)

    foreach(folder IN LISTS folders)
        file(GLOB files CONFIGURE_DEPENDS tests/${folder}/*.cpp)
        mirrored_area("${folder}" area)
        set(links "")
        set(above "${folder}")
        while(above AND NOT links)
            get_property(links GLOBAL PROPERTY "test links of ${above}")
            get_filename_component(above "${above}" DIRECTORY)
        endwhile()
        string(REPLACE "/" "-" name "test-${folder}")
        add_executable(${name} EXCLUDE_FROM_ALL ${files})
        target_include_directories(${name} PRIVATE tests)
        target_precompile_headers(${name} REUSE_FROM precompiled_tests)
        add_dependencies(${name} precompiled_tests_sum)
        if(TARGET content-tree AND NOT folder MATCHES "^(platform|znet)(/|$)")
            add_dependencies(${name} content-tree)
        endif()
        if(folder MATCHES "(^|/)bench$")
            target_link_libraries(${name} PRIVATE ${links} ${area} benchmark::benchmark_main)
            add_dependencies(benchmarks ${name})
            continue()
        endif()
        if(folder MATCHES "^platform/(core|data)$")
            target_link_libraries(${name} PRIVATE ${links} test_main_below_loop ${area})
        else()
            target_link_libraries(${name} PRIVATE ${links} test_main ${area})
        endif()
        add_dependencies(tests ${name})

        set(leaks 0)
        if(folder MATCHES "^platform/(core|data|loop)$")
            set(leaks 1)
        endif()
        add_test(NAME ${folder} COMMAND ${name} --gtest_brief=1 WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
        set_tests_properties(${folder} PROPERTIES TIMEOUT 1800 SKIP_RETURN_CODE 77 ENVIRONMENT
            "SDL_VIDEODRIVER=offscreen;SDL_AUDIODRIVER=dummy;CONTENT_DIR=${CMAKE_BINARY_DIR}/content;ASAN_OPTIONS=detect_leaks=${leaks};UBSAN_OPTIONS=print_stacktrace=1;TSAN_OPTIONS=halt_on_error=1:ignore_noninstrumented_modules=1")
    endforeach()
endfunction()
