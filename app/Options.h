#pragma once
#include <optional>
#include <string>

// What the program is told when it is started.
struct Options {
    int width = 1280, height = 720;
    bool fullScreen = false;
    bool isSized = false;  // by one of these, whatever the settings say
    bool taiwan = false;   // the other edition
    bool debug = false;    // logs details too
    bool logTraffic = false, logMemory = false, showRate = false, photos = false;
    std::string content;   // address of the content server
    double offscreen = 0;  // seconds without a window; 0 opens one
    std::string until;     // off-screen: a scene that must be reached, and ends the run
    std::string scene;     // one for developers, in place of the game
    bool listsScenes = false;
    bool walk = false;    // off-screen: presses the obvious button on each screen
    std::string picture;  // where to save what was seen last

    static const char* Help();
    // None when something is wrong, after saying what.
    static std::optional<Options> Read(int count, char** arguments);
};
