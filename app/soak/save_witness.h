#pragma once

#include <map>
#include <optional>

#include "core/messaging/communicator_behaviour.h"
#include "engine/files/files.h"

namespace Velmora {

// Checks that a game comes back with the last save that was answered as done, or with a newer one, however the
// run before it ended. It keeps what that save promised in a file of the data folder, and after each loading it
// logs an error for whatever has come back lower.
//
// A promise is the save's time stamp and a floor for each of a few figures: the lowest that the figure has been
// since the save was asked for. Coins may have been spent in a newer save; levels never fall.
class SaveWitness : public CommunicatorBehaviour {
public:
    void OnCreated() override;
    void OnLateUpdate() override;

private:
    using Figures = std::map<std::string, std::int64_t>;
    struct AskedSave {
        std::int64_t frame = 0;
        Figures floors;
    };

    void SetupCommunicatorCallback() override;
    static Figures ReadFigures();
    static Path PromiseFile();
    void CheckWhatCameBack(const Figures& figures) const;
    void Follow(const Figures& figures);
    void WritePromise() const;

    Figures promise;
    std::optional<AskedSave> asked;  // of everybody, and not done yet
    Figures lastFigures;
    bool isLoading = true;
};

}  // namespace Velmora
