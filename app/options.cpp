/*
 * Turns the words of the command line into an Options value in one pass from left to right. A
 * branch of Parse sets a flag, or asks the local next() for a value, which also moves the loop
 * past it. A bad line yields no options at all: the first mistake throws an ArgumentError. An
 * option given twice keeps the last value.
 */
#include "app/options.h"

#include <charconv>

#include "engine/base/error.h"

namespace Velmora {

namespace {

int ParseNumber(const std::string& name, const std::string& word) {
    int number = 0;
    const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), number);
    // from_chars stops at the first character it can't use, so end must be the end of the word:
    // "12x" leaves the x and is refused. An empty word, a leading plus sign and a number too large
    // for an int fail as well, and so do 0 and -5.
    if (error != std::errc() || end != word.data() + word.size() || number <= 0) {
        throw ArgumentError(name + " takes a number above 0, not '" + word + "'");
    }
    return number;
}

}  // namespace

Options Options::Parse(const std::vector<std::string>& words) {
    Options options;
    for (std::size_t i = 0; i < words.size(); ++i) {
        const std::string& word = words[i];
        const auto next = [&]() -> const std::string& {
            // The first test keeps words[i + 1] inside the list. The second takes a following
            // option for a missing value, so "--data --headless" fails rather than naming a
            // folder, and no value may begin with two dashes.
            if (i + 1 == words.size() || words[i + 1].starts_with("--"))
                throw ArgumentError(word + " needs a value");
            // word stays bound to the option itself when i moves on, so later messages still name
            // it.
            return words[++i];
        };
        if (word == "--scene") {
            options.scene = next();
        } else if (word == "--data") {
            options.data = next();
        } else if (word == "--headless") {
            options.headless = true;
        } else if (word == "--screenshot") {
            options.screenshot = next();
        } else if (word == "--play") {
            options.play = next();
        } else if (word == "--pictures") {
            options.pictures = next();
        } else if (word == "--frames") {
            options.frames = ParseNumber(word, next());
        } else if (word == "--seed") {
            options.seed = ParseNumber(word, next());
        } else if (word == "--until") {
            if (const std::string& moment = next(); moment != "playable") {
                throw ArgumentError("--until takes 'playable', not '" + moment + "'");
            }
            options.untilPlayable = true;
        } else if (word == "--intros") {
            options.intros = true;
        } else if (word == "--full-screen") {
            options.fullScreen = true;
        } else if (word == "--tutorials") {
            options.tutorials = true;
        } else if (word == "--size") {
            const std::string& size = next();
            const auto x = size.find('x');
            if (x == std::string::npos) throw ArgumentError("--size takes WIDTHxHEIGHT, not '" + size + "'");
            // For 1280x720, x is 4, which gives "1280" and "720". ParseNumber refuses the empty
            // half of "x720" and the "2x3" left over from "1x2x3".
            options.width = ParseNumber(word, size.substr(0, x));
            options.height = ParseNumber(word, size.substr(x + 1));
        } else if (word == "--help") {
            options.help = true;
        } else {
            throw ArgumentError("There is no option '" + word + "'; --help lists them");
        }
    }
    return options;
}

std::string Options::Help() {
    return R"(Velmora, a city to build

  --scene NAME        begins with another scene (see docs/developer_tools.md)
  --size WIDTHxHEIGHT of the window or the picture; 1280x720 otherwise
  --full-screen
  --headless          runs without a window, as fast as it can; an error in the log fails the run
  --data FOLDER       keeps the player's files there; without it a headless run begins as a new player
  --play FILE         lets a robot play the steps of a script, then ends; fails when it can't go on
  --pictures FOLDER   where the screenshots of that script go; without it they are left out
  --frames N          ends after N frames
  --until playable    ends when the game is loaded; fails when it gets stuck
  --intros            plays the film and the flight over the city, which headless runs and the robot skip
  --seed N            makes chance repeat; a headless run has the seed 1 otherwise
  --tutorials         plays the tutorials, which headless runs and the robot count as completed
  --screenshot FILE   saves the last frame as a PNG
  --help
)";
}

}  // namespace Velmora
