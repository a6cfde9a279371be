/*
 * Fills a grid with chips whose clicks add their value to the chosen set or take it out, and which
 * start selected if it is already there.
 */
#include "features/rooms/lobby/RoomFilter.h"

#include "engine/ui/ScrollView.h"

void RoomFilter::ShowOptions(Cells<RoomFiltrateItem>& chips, Handle<Grid> grid, Handle<RoomFiltrateItem> copyFrom,
                             const Options& options) {
  chips.Fill(grid, copyFrom, options, [&](auto& chip, auto& option) {
    chip->Init(
        option.second, [this](int32 value) { chosen.insert(value); }, [this](int32 value) { chosen.erase(value); },
        option.first, chosen.contains(option.first));
    chip->SetDragScrollView(grid->object->GetAbove<ScrollView>());
  });
}
