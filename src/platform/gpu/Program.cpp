/*
 * Turns shader text into a linked GL program at first use and keeps the uniform values by number.
 * set just stores a value and marks it as changed; use links if needed, makes the program current
 * and hands over what changed. After forget the name is 0 but text and values remain, so the next
 * use builds the program again and locate marks the stored values for sending.
 */
#include "platform/gpu/Program.h"

#include "platform/core/Errors.h"
#include "platform/gpu/Gl.h"

#include <algorithm>

namespace {

constexpr std::string_view VERSION = "#version 300 es\nprecision highp float;\nprecision highp int;\n";

GLuint compile(GLenum kind, const std::string& text) {
    GLuint shader = glCreateShader(kind);
    // With no lengths given, GL reads each text up to its terminating zero. The version has to
    // come first, ahead of any #define in the caller's text.
    const char* texts[] = {VERSION.data(), text.c_str()};
    glShaderSource(shader, 2, texts, nullptr);
    glCompileShader(shader);
    GLint good = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &good);
    if (good) return shader;
    char why[2000] = "";
    glGetShaderInfoLog(shader, sizeof why, nullptr, why);
    glDeleteShader(shader);
    throw Error(std::string("shader: ") + why);
}

// GL counts in elements of the type, not in floats: 20 floats for a vec4 array make 5. A remainder
// that doesn't fill an element is left out.
void hand(GLint location, GLenum type, const std::vector<float>& values) {
    GLsizei count = static_cast<GLsizei>(values.size());
    const float* data = values.data();
    switch (type) {
    case GL_FLOAT: return glUniform1fv(location, count, data);
    case GL_FLOAT_VEC2: return glUniform2fv(location, count / 2, data);
    case GL_FLOAT_VEC3: return glUniform3fv(location, count / 3, data);
    case GL_FLOAT_VEC4: return glUniform4fv(location, count / 4, data);
    case GL_FLOAT_MAT3: return glUniformMatrix3fv(location, count / 9, GL_FALSE, data);
    case GL_FLOAT_MAT4: return glUniformMatrix4fv(location, count / 16, GL_FALSE, data);
    case GL_FLOAT_MAT4x3: return glUniformMatrix4x3fv(location, count / 12, GL_FALSE, data);
    case GL_FLOAT_MAT3x4: return glUniformMatrix3x4fv(location, count / 12, GL_FALSE, data);
    case GL_INT:
    case GL_BOOL: {
        std::vector<GLint> whole(values.begin(), values.end());
        return glUniform1iv(location, count, whole.data());
    }
    default: throw Error("a shader's input has a type that can't be set");
    }
}

} // namespace

Program::Program(std::string vertexText, std::string fragmentText)
    : vertexText_(std::move(vertexText)), fragmentText_(std::move(fragmentText)) {}

// An unknown name gets an entry with location -1, so values can be set before linking, or for an
// input that the shader lacks. Entries are only appended, which keeps the numbers valid.
int Program::find(std::string_view name) {
    auto found = std::find_if(uniforms_.begin(), uniforms_.end(), [&](auto& u) { return u.name == name; });
    if (found != uniforms_.end()) return static_cast<int>(found - uniforms_.begin());
    uniforms_.push_back({std::string(name), {}, -1, 0, false});
    return static_cast<int>(uniforms_.size()) - 1;
}

void Program::set(int uniform, std::span<const float> values) {
    Uniform& u = uniforms_.at(static_cast<size_t>(uniform));
    if (std::ranges::equal(u.values, values)) return;
    u.values.assign(values.begin(), values.end());
    u.changed = true;
}

void Program::upload() { use(); }

void Program::use() {
    if (!name_) link();
    glUseProgram(name_);
    for (Uniform& u : uniforms_) {
        if (!u.changed) continue;
        u.changed = false;
        if (u.location >= 0) hand(u.location, u.type, u.values);
    }
}

void Program::link() {
    hold();
    GLuint vertex = compile(GL_VERTEX_SHADER, vertexText_);
    GLuint fragment = compile(GL_FRAGMENT_SHADER, fragmentText_);
    name_ = glCreateProgram();
    for (GLuint shader : {vertex, fragment}) {
        glAttachShader(name_, shader);
        // Only marks the shader, which GL keeps until the program it is attached to is deleted.
        glDeleteShader(shader);
    }
    glLinkProgram(name_);
    GLint good = 0;
    glGetProgramiv(name_, GL_LINK_STATUS, &good);
    if (!good) {
        char why[2000] = "";
        glGetProgramInfoLog(name_, sizeof why, nullptr, why);
        // Also sets name_ back to 0, so that the next use tries to link again.
        release();
        throw Error(std::string("shaders: ") + why);
    }
    locate();
}

/// Finds every input of the new program; those that were set before are handed over again.
void Program::locate() {
    GLint count = 0;
    glGetProgramiv(name_, GL_ACTIVE_UNIFORMS, &count);
    for (GLint i = 0; i < count; ++i) {
        char name[200];
        GLint size;
        GLenum type;
        glGetActiveUniform(name_, static_cast<GLuint>(i), sizeof name, nullptr, &size, &type, name);
        std::string_view plain = name;
        // GL reports an array as "values[0]", while callers of set know it as "values".
        if (plain.ends_with("[0]")) plain.remove_suffix(3);
        Uniform& u = uniforms_[static_cast<size_t>(find(plain))];
        u.location = glGetUniformLocation(name_, name);
        u.type = type;
    }
    glUseProgram(name_);
    for (Uniform& u : uniforms_) {
        // A freshly linked program starts without the stored values, so they are all sent again.
        u.changed = !u.values.empty();
        // The digits after the seven letters of "texture" give the unit: texture1 reads from unit
        // 1.
        if (u.name.starts_with("texture") && u.type == GL_SAMPLER_2D) glUniform1i(u.location, std::atoi(&u.name[7]));
    }
}

void Program::free() { glDeleteProgram(name_); }

// Makes no GL call, since after a loss the names mean nothing any more.
void Program::forget() {
    name_ = 0;
    for (Uniform& u : uniforms_) u.location = -1;
}
