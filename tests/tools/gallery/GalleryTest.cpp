/*
 * Drives the gallery through UiDriver with short scripts of clicks, drags and typing, and checks
 * what the page shows or reports as heard. The scripts share one stage and run in order, each
 * going on from the state that the one before has left. Pictures are taken in between if SHOTS is
 * set.
 */
#include "tools/gallery/Gallery.h"
#include "platform/display/testing/UiDriver.h"
#include "platform/display/tree/Stage.h"

#include <cstdlib>
#include <gtest/gtest.h>

/// Clicks through all pages. SHOTS names a folder for the pictures.
TEST(Gallery, AnswersClicksOnEveryPage) {
    qm::Gallery::loadSkins();
    auto stage = make<Stage>(1920, 1080);
    stage->add(make<qm::Gallery>());
    UiDriver driver(stage);
    auto shot = [&](const std::string& name) {
        const char* folder = std::getenv("SHOTS");
        if (!folder) return;
        driver.pause(500);
        // The brackets matter: folder is a plain pointer, so a std::string has to be made before
        // it can be joined.
        driver.shot(folder + ("/gallery-" + name) + ".png");
    };
    driver.run(R"(
        click main0
        expect heard main0
        click mask1
        expect heard mask1
        click textTab.item2
        expect heard "textTab 2"
        click complexTab.item0
        expect heard "complexTab 0"
        click baseTab.item1
        expect heard "baseTab 1"
        click next
        expect heard "slice 1")");
    shot("buttons");
    // On the second page item2 is heard as 7, since the number counts on across pages.
    driver.run(R"(
        click tabs.item1
        click paged.btnNextPage
        expect paged.txtPage "2/3"
        click paged.item2
        expect heard "paged 7"
        drag scrollV.slider.cursor 0 150
        drag scrollH.slider.cursor 300 0
        click dropOne.btn)");
    shot("lists");
    driver.run(R"(
        click menu.item3
        expect dropOne.txtLabel "永久"
        expect heard "dropOne 3"

        click tabs.item2
        drag slider.cursor 0 400
        expect share 1.00
        press tipped)");
    shot("values");
    // The pointer is still down on tipped from the script before, kept so for the picture, and
    // must be released first.
    driver.run(R"(
        release tipped
        click tabs.item3
        click vTab2
        expect heard "频道2 2"
        click result2
        expect heard "result 2"
        click vOpen
        type password "abc")");
    shot("widgets");
    driver.run(R"(
        click vOk
        expect heard "密码 abc"
        absent dialog

        click tabs.item4
        expect roomNum "房间总数:1000"
        click createButton
        type txtInput "沙漠之鹰")");
    shot("popup");
    // Confirming the popup adds one room to the 1000.
    driver.run(R"(
        click btnOk
        absent txtInput
        expect roomNum "房间总数:1001")");
    EXPECT_NE(driver.names().find("roomOwnerName \"沙漠之鹰\""), std::string::npos);
    shot("rooms");
    // Scrolls far down, so that the last player is among the names.
    driver.wheel("rightView", -1000);
    EXPECT_NE(driver.names().find("\"玩家 1000\""), std::string::npos);
    shot("rooms-end");
}
