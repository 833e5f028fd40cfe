#pragma once

#include <algorithm>
#include <optional>

#include "messages/navigation.h"
#include "store/views/frame/view_controller.h"

namespace Velmora {

class Button;

// What the three shops share: they tell the game when they are ready, and lead it back to where it came from.
class ShopViewController : public BaseViewController {
public:
    static constexpr const char* DEFAULT_VISITED_FROM = "MainHud";

    void CloseShop(const CloseShopView& request = {});
    void OnAndroidBackButtonPressed() override;
    void OnDestroyView() override;

    static void Describe(Description& shop);

protected:
    void BeginVisit(const std::optional<OpenShopView>& request);
    void ReportReady(const std::string& page);
    static void ReportPageVisit(const std::string& page);

    Ref<Button> closeButton;

private:
    std::optional<OpenShopView> openShopView;
    bool isOpen = false;
};

// By group, then by the place in it.
template <class Rows>
void SortByOrder(Rows& rows) {
    std::ranges::stable_sort(rows, {}, [](const auto& row) { return row->order; });
}

}  // namespace Velmora
