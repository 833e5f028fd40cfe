#pragma once

#include <map>
#include <set>

#include "app/game.h"
#include "app/sheet/back_translation.h"
#include "ui/views/view_ids.h"

namespace Velmora {

class Label;

// The game while somebody looks over the robot's shoulder: it stops for a picture of each view that opens, and
// measures the labels as it goes. It prints one line for each finding, which tools/view-sheet collects:
//
//   seen VIEW
//   picture FILE shows VIEW      (the one that opened last)
//   label PLACE | TEXT | FAULT
class InspectedGame : public Game {
public:
    explicit InspectedGame(const Options& options);
    ~InspectedGame() override;

    void Step() override;
    void SaveScreenshot(const std::string& path) override;

private:
    void LookAtNewViews();
    void MeasureLabels();
    std::vector<std::string> InEnglish(const Label& label);
    BackTranslation* Translation();  // nullptr in English

    const Path pictureFolder;
    std::set<ViewId> seenViews;
    std::set<std::string> lastFindings, printedFindings;
    std::map<std::string, BackTranslation> translations;  // by language
    int frames = 0;
};

}  // namespace Velmora
