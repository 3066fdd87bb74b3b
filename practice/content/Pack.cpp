/*
 * Packs a world into a content folder from the command line, and exits with 0 when done, 1 when
 * packing threw and 2 for a wrong number of arguments.
 */
#include <cstdio>
#include <exception>

#include "practice/content/PackContent.h"

// practice_pack WORLD CONTENT
int main(int count, char** arguments) {
    if (count != 3) return std::fprintf(stderr, "practice_pack WORLD CONTENT\n"), 2;
    try {
        PackContent(arguments[1], arguments[2]);
        return 0;
    } catch (const std::exception& error) {
        return std::fprintf(stderr, "%s\n", error.what()), 1;
    }
}
