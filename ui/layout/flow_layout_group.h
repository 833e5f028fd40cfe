#pragma once

#include "engine/ui/layout_groups.h"

namespace Velmora {

// Puts its children in rows that wrap at its width. With a lower alignment the rows stack up from the bottom,
// and the short one is on top.
class TrabentFlowLayoutGroup : public LayoutGroup {
public:
    float Spacing() const { return spacing; }
    void SetSpacing(float value) { Change(spacing, value); }

    void CalculateLayoutInputHorizontal() override;
    void CalculateLayoutInputVertical() override;
    void SetLayoutHorizontal() override { Place(0); }
    void SetLayoutVertical() override { Place(1); }

    static void Describe(Description& group);

private:
    struct Row {
        std::vector<UiRect*> children;  // from left to right
        Vector2 size{0, 0};
    };
    float WorkWidth() const { return GetRect().Width() - PaddingOf(0); }
    std::vector<Row> MakeRows() const;  // from top to bottom
    float HeightOf(const std::vector<Row>& rows) const;
    void Place(int axis);
    void PlaceAcross(const Row& row);

    float spacing = 0;
    bool childForceExpandWidth = false;  // flexible children share what is left of their row
    bool childForceExpandHeight = false;
};

}  // namespace Velmora
