#pragma once

#include "screens/ceremonies/base_ceremony.h"
#include "services/profiler/owned_bench_mark.h"

namespace Velmora {

class GameEntity;
class Template;
enum class BenchMarkId;

// A flight over the city or a citizen's story, which may switch the city's camera off meanwhile.
class CutsceneCeremony : public BaseCeremony {
public:
    CutsceneCeremony(const UniqueId& cutsceneId, std::shared_ptr<Template> blueprint, bool showSkipButton,
                     BenchMarkId benchMarkId, std::shared_ptr<GameEntity> gameEntity = nullptr);

    const UniqueId cutsceneId;
    const std::shared_ptr<Template> blueprint;
    const bool showSkipButton;
    const std::shared_ptr<GameEntity> gameEntity;  // the story, or none

private:
    void OnStartCeremony() override;
    void OnStatusChange(CeremonyStatus oldStatus) override;
    void OnCleanCeremony() override;
    UniqueId City() const;

    OwnedBenchMark benchMark;
};

}  // namespace Velmora
