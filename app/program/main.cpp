#include <malloc.h>

#include <csignal>
#include <cstdio>

#include "app/game.h"

#if __has_feature(address_sanitizer)
// The desktop's message bus keeps a buffer for the life of the process.
extern "C" const char* __lsan_default_suppressions() {
    return "leak:libdbus-1.so";
}
#endif

namespace {

// The first signal ends the game in order, with a last save; a second one ends it at once.
void QuitOn(int signal, int flags = SA_RESETHAND) {
    struct sigaction action = {};
    action.sa_handler = [](int) { Velmora::Game::Interrupt(); };
    action.sa_flags = flags | SA_RESTART;
    sigaction(signal, &action, nullptr);
}

// Otherwise memory that every frame needs may go back to the system and be fetched again in each of them.
void KeepFreedMemory() {
    mallopt(M_MMAP_THRESHOLD, 32 << 20);
    mallopt(M_TRIM_THRESHOLD, 256 << 20);
}

}  // namespace

int main(int count, char** words) {
    using namespace Velmora;
    try {
        const Options options = Options::Parse({words + 1, words + count});
        if (options.help) {
            std::fputs(Options::Help().c_str(), stdout);
            return 0;
        }
        if (!options.headless) KeepFreedMemory();
        QuitOn(SIGINT);
        QuitOn(SIGTERM);
        // A terminal that closes sends this more than once, and nobody reads the log any more. After `nohup` the game
        // is to go on.
        if (std::signal(SIGHUP, SIG_IGN) != SIG_IGN) QuitOn(SIGHUP, 0);
        std::signal(SIGPIPE, SIG_IGN);
        return Game::Main(options);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 2;
    }
}
