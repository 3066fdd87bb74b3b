/*
 * Holds our encoding of the registered message types against protoc's. The loop builds two things
 * side by side, the bytes of all messages and a schema that gives each its field number, and both
 * must count alike. protoc then turns the bytes into text and the text back into bytes, which have
 * to equal ours.
 */
#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "protocol/Registry.h"
#include "protocol/TestFill.h"

using namespace protocol;

static std::string Load(const std::filesystem::path& path) {
    std::ostringstream all;
    all << std::ifstream(path, std::ios::binary).rdbuf();
    return all.str();
}

// A filled message of every class, as fields of one great message, so that protoc judges all of them in two calls: it
// must understand what we write, and we must read and write the bytes that it makes of the same texts.
TEST(Wire, AgreesWithProtocOnEveryClass) {
    namespace fs = std::filesystem;
    // The process id keeps test runs at the same time out of each other's files.
    fs::path folder = fs::temp_directory_path() / ("vosk-protocol-" + std::to_string(getpid()));
    fs::create_directories(folder);

    Filler filler(1);
    std::string ours;
    std::ostringstream schema;
    schema << "syntax = \"proto2\";\n";
    // Streaming a path puts it in quotes, just as an import statement needs it.
    for (const auto& file : fs::directory_iterator("protocol/schema"))
        schema << "import " << file.path().filename() << ";\n";
    schema << "message Everything {\n";
    int number = 0;
    for (const KnownType& type : knownTypes) {
        if (!type.message) continue;
        Shared<Message> message(type.message->make());
        std::string bytes = filler.Fill(*type.message);
        message->Decode(bytes);
        EXPECT_EQ(message->Encode(), bytes) << type.message->name;
        EXPECT_FALSE(message->GetUnknownFields()) << type.message->name;
        schema << "optional ." << type.message->name << " m" << ++number << " = " << number << ";\n";
        // Wire type 2 announces a length: field 1 gets the tag 0A, field 16 the tag 130, written
        // as 82 01.
        AppendVarint(ours, uint64_t(number) << 3 | 2);
        AppendVarint(ours, bytes.size());
        ours += message->Encode();
    }
    schema << "}\n";
    // With few or no types the comparison below would pass and prove little.
    ASSERT_GT(number, 1000);
    // The temporary streams close their files at the end of each statement, so protoc finds them
    // complete.
    std::ofstream(folder / "everything.proto") << schema.str();
    std::ofstream(folder / "ours", std::ios::binary) << ours;

    auto protoc = [&](const std::string& how, const std::string& from, const std::string& to) {
        std::string at = folder.string() + "/";
        std::string command = "protoc --proto_path=protocol/schema --proto_path=" + at + " everything.proto " + how +
                              "=Everything <" + at + from + " >" + at + to + " 2>" + at + "errors";
        EXPECT_EQ(std::system(command.c_str()), 0) << Load(folder / "errors");
    };
    protoc("--decode", "ours", "text");
    protoc("--encode", "text", "theirs");
    EXPECT_TRUE(Load(folder / "theirs") == ours);
    fs::remove_all(folder);
}
