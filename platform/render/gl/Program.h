#pragma once
#include <epoxy/gl.h>

#include <string_view>

#include "platform/math/Color.h"
#include "platform/math/Vector.h"

namespace platform::gl {

// A vertex and a fragment shader. The texts are written once for OpenGL 3.3 and GLES 3.0.
class Program {
public:
    Program() = default;
    // `defines` are names, apart by blanks.
    Program(bool gles, std::string_view vertex, std::string_view fragment, std::string_view defines = {});
    ~Program();
    Program(Program&& other) noexcept : id(other.id) { other.id = 0; }
    Program& operator=(Program&& other) noexcept;

    explicit operator bool() const { return id != 0; }
    void Use() const { glUseProgram(id); }
    // Of the program in use.
    void Set(const char* name, int value) const { glUniform1i(At(name), value); }
    void Set(const char* name, float value) const { glUniform1f(At(name), value); }
    void Set(const char* name, Vector2 value) const { glUniform2f(At(name), value.x, value.y); }
    void Set(const char* name, Vector3 value) const { glUniform3f(At(name), value.x, value.y, value.z); }
    void Set(const char* name, Color value) const {
        glUniform3f(At(name), float(value.r) / 255, float(value.g) / 255, float(value.b) / 255);
    }
    void Set(const char* name, const Matrix4& value) const { glUniformMatrix4fv(At(name), 1, GL_FALSE, value.m); }
    int At(const char* name) const { return glGetUniformLocation(id, name); }

private:
    GLuint id = 0;
};

// One attribute of the bound vertex array, from the bound buffer.
void SetAttribute(int index, int count, GLenum type, bool normalised, int stride, size_t offset);

}  // namespace platform::gl
