/*
 * Shows one child of pages at a time and turns round at both ends.
 */
#include "ui/demos/design_gallery.h"

#include "engine/ui/field_kinds.h"

namespace Velmora {

void DesignGallery::Show(int number) {
    const int count = pages->ChildCount();
    // Adding count keeps -1 from staying negative: with 4 pages, -1 gives 3 and 4 gives 0.
    page = (number + count) % count;
    for (int i = 0; i < count; ++i) pages->Child(i).SetActive(i == page);
}

void DesignGallery::Describe(Description& gallery) {
    gallery.Add("pages", &DesignGallery::pages);
    gallery.AddOperation("Next", &DesignGallery::Next);
    gallery.AddOperation("Previous", &DesignGallery::Previous);
}

}  // namespace Velmora
