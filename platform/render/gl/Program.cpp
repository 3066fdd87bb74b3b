/*
 * Puts a version line and the defines before two shader texts, compiles and links them, and owns
 * the resulting program. Failures are logged and not thrown, and the id is kept, so code that asks
 * whether a program exists doesn't build a failed one again.
 */
#include "platform/render/gl/Program.h"

#include <string>
#include <utility>

#include "platform/base/Log.h"

namespace platform::gl {

namespace {

GLuint Compile(GLenum kind, const std::string& text) {
    GLuint shader = glCreateShader(kind);
    const char* source = text.c_str();
    glShaderSource(shader, 1, &source, nullptr);
    glCompileShader(shader);
    GLint compiled = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &compiled);
    if (!compiled) {
        char message[1024] = "";
        glGetShaderInfoLog(shader, sizeof message, nullptr, message);
        Log::Error("Renderer", "a shader doesn't compile: {}", message);
    }
    return shader;
}

}  // namespace

Program::Program(bool gles, std::string_view vertex, std::string_view fragment, std::string_view defines) {
    // The version must come before anything else in a shader. GLES also wants precisions that
    // desktop OpenGL does without.
    std::string head = gles ? "#version 300 es\nprecision highp float;\nprecision highp int;\n"
                              "precision highp sampler2DShadow;\nprecision highp sampler2DArray;\n"
                            : "#version 330 core\n";
    while (!defines.empty()) {
        // "ONLY_DEPTH BENDS" gives two lines. A blank at the end, as in "LIT ", is swallowed with
        // its name and gives no empty define.
        size_t end = std::min(defines.find(' '), defines.size());
        head.append("#define ").append(defines.substr(0, end)).append(" 1\n");
        defines.remove_prefix(std::min(end + 1, defines.size()));
    }
    GLuint shaders[] = {Compile(GL_VERTEX_SHADER, head + std::string(vertex)),
                        Compile(GL_FRAGMENT_SHADER, head + std::string(fragment))};
    id = glCreateProgram();
    for (GLuint shader : shaders) glAttachShader(id, shader);
    glLinkProgram(id);
    // Attached shaders are only marked here and go away together with the program.
    for (GLuint shader : shaders) glDeleteShader(shader);
    GLint linked = 0;
    glGetProgramiv(id, GL_LINK_STATUS, &linked);
    if (!linked) {
        char message[1024] = "";
        glGetProgramInfoLog(id, sizeof message, nullptr, message);
        Log::Error("Renderer", "a shader doesn't link: {}", message);
    }
}

Program::~Program() {
    if (id) glDeleteProgram(id);
}

Program& Program::operator=(Program&& other) noexcept {
    // The program held before moves into `other` and is deleted when that one ends.
    std::swap(id, other.id);
    return *this;
}

void SetAttribute(int index, int count, GLenum type, bool normalised, int stride, size_t offset) {
    glEnableVertexAttribArray(GLuint(index));
    glVertexAttribPointer(GLuint(index), count, type, normalised, stride, reinterpret_cast<void*>(offset));
}

}  // namespace platform::gl
