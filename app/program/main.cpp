#include <cstdio>

#include "app/game.h"

int main(int count, char** words) {
    using namespace Velmora;
    try {
        const Options options = Options::Parse({words + 1, words + count});
        if (options.help) {
            std::fputs(Options::Help().c_str(), stdout);
            return 0;
        }
        return Game(options).Run();
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 2;
    }
}
