#include <google/protobuf/compiler/plugin.h>

#include "protocol/generator/Generator.h"

int main(int count, char** arguments) {
    generator::Generator generator;
    return google::protobuf::compiler::PluginMain(count, arguments, &generator);
}
