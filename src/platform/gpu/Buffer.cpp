/*
 * Keeps vertex or index bytes in memory and hands them to OpenGL when the buffer's name is asked
 * for.
 */
#include "platform/gpu/Buffer.h"

#include "platform/gpu/Gl.h"

void Buffer::setData(std::vector<uint8_t> bytes) {
    bytes_ = std::move(bytes);
    changed_ = true;
}

void Buffer::upload() { name(); }

uint32_t Buffer::name() {
    GLenum place = kind_ == Kind::indices ? GL_ELEMENT_ARRAY_BUFFER : GL_ARRAY_BUFFER;
    if (!name_) {
        hold();
        glGenBuffers(1, &name_);
        // A new GL buffer is empty, so after `forget` the kept bytes must go up again even if
        // unchanged.
        changed_ = true;
    }
    if (changed_) {
        glBindBuffer(place, name_);
        glBufferData(place, static_cast<GLsizeiptr>(bytes_.size()), bytes_.data(), GL_STATIC_DRAW);
        changed_ = false;
    }
    return name_;
}

void Buffer::free() { glDeleteBuffers(1, &name_); }
void Buffer::forget() { name_ = 0; }
