#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace Velmora {

// What the command line asks for.
struct Options {
    std::string scene;       // the first scene; empty for the game's own
    std::string data;        // where the player's files are; empty for the usual place
    bool headless = false;   // no window, and as fast as it goes
    std::string screenshot;  // written at the end; headless, it makes the game draw
    int width = 1280;
    int height = 720;
    std::string play;  // a script of the robot player to follow
    std::string pictures;
    std::optional<int> frames;   // ends after so many
    bool untilPlayable = false;  // ends as soon as the player could begin, or when loading is stuck
    bool intros = false;         // plays the film and the flights, which automatic runs skip otherwise
    bool fullScreen = false;
    bool help = false;
    bool tutorials = false;            // automatic runs count them as completed otherwise
    std::optional<std::int64_t> seed;  // of all chance; a headless run has a fixed one otherwise

    // Only tests set these.
    bool draws = false;           // headless, for screenshots that no script announces
    bool plans = false;           // headless: does all that a window would need, except the drawing itself
    std::string overlay;          // a folder whose assets come before the game's own
    std::string compiledContent;  // in place of the tables and texts beside the program

    // Nobody watches such a run or taps through its intro.
    bool IsAutomatic() const { return headless || untilPlayable || !play.empty(); }

    // Throws an ArgumentError that says what is wrong.
    static Options Parse(const std::vector<std::string>& words);
    static std::string Help();
};

}  // namespace Velmora
