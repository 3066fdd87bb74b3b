/*
 * Turns the command line into an Options value and holds the help text. Read goes through the
 * arguments once, from left to right: a flag sets its bool, any other option takes the argument
 * after it as its value. When an option comes twice, the later one wins. The first one that can't
 * be used ends the reading with a message and the help, and no Options come back.
 */
#include "app/Options.h"

#include <cstdio>
#include <cstring>

const char* Options::Help() {
    return R"(vosk [option...]

  --size WIDTHxHEIGHT   of the window, for this start (as the settings say, or 1280x720)
  --full-screen         for this start
  --edition NAME        korea or taiwan (korea)
  --debug               logs details too
  --log-traffic         writes what passes between client and servers to ServerLogJsonData in the data folder
  --log-memory          writes the memory in use to MemoryLogs in the data folder, for testers
  --show-rate           shows the frame rate in a corner
  --photos              takes pictures of the world: 1 2 3 4 Q E and the mouse move the camera, 0 = hide, 9 clears fog
  --scene NAME          opens a scene for developers in place of the game; without a known name lists them
  --content ADDRESS     of the server that names all others; ./play starts one
  --offscreen SECONDS   runs so long without a window, and draws nothing unless for --picture
  --until SCENE         with --offscreen: ends as soon as the scene is reached, and fails when it isn't
  --walk                with --offscreen: presses the obvious button on each screen
  --picture FILE        with --offscreen: saves what was seen last, as PNG
)";
}

std::optional<Options> Options::Read(int count, char** arguments) {
    Options options;
    for (int i = 1; i < count; ++i) {
        const std::string name = arguments[i];
        // Picks the field that the flag stands for, or null for a name that needs a value, so that
        // setting and skipping are written once for all flags.
        if (bool* flag = name == "--full-screen"   ? &options.fullScreen
                         : name == "--walk"        ? &options.walk
                         : name == "--debug"       ? &options.debug
                         : name == "--log-traffic" ? &options.logTraffic
                         : name == "--log-memory"  ? &options.logMemory
                         : name == "--show-rate"   ? &options.showRate
                         : name == "--photos"      ? &options.photos
                                                   : nullptr) {
            *flag = true;
            // Only --full-screen counts as sizing here; the |= keeps what an earlier --size has
            // set.
            options.isSized |= flag == &options.fullScreen;
            continue;
        }
        // What starts with two dashes is never a value: in "--scene --debug" the scene has none,
        // and --debug is read in the next round. A single dash passes, so "--offscreen -5" gets as
        // far as its own check, which refuses it for not being above 0.
        const char* value = i + 1 < count && std::strncmp(arguments[i + 1], "--", 2) ? arguments[++i] : nullptr;
        if (!value && name == "--scene") {
            options.listsScenes = true;
            continue;
        }
        // A missing value skips the chain and ends in the message below. Sizes have limits:
        // 640x100 is read as two numbers but refused, since 100 is less than 240.
        bool understood = value != nullptr;
        if (!understood)
            ;
        else if (name == "--size")
            options.isSized = understood = std::sscanf(value, "%dx%d", &options.width, &options.height) == 2 &&
                                           options.width >= 320 && options.height >= 240 && options.width <= 16384 &&
                                           options.height <= 16384;
        else if (name == "--edition")
            understood = (options.taiwan = !std::strcmp(value, "taiwan")) || !std::strcmp(value, "korea");
        else if (name == "--content")
            options.content = value;
        else if (name == "--offscreen")
            understood = std::sscanf(value, "%lf", &options.offscreen) == 1 && options.offscreen > 0;
        else if (name == "--scene")
            options.scene = value;
        else if (name == "--until")
            options.until = value;
        else if (name == "--picture")
            options.picture = value;
        else
            understood = false;
        if (!understood) {
            std::fprintf(stderr, "vosk: %s %s isn't understood\n\n%s", name.c_str(), value ? value : "", Help());
            return std::nullopt;
        }
    }
    return options;
}
