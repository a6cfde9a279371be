#include "data/rows/Items.h"

#include "core/Util.h"
#include "data/data_chest_lottery.pb.h"
#include "data/data_rune_words.pb.h"
#include "data/rows/Texts.h"
#include "lang/Text.h"

const std::vector<int32>& RuneGroupList(const Data::RuneWords& row) { return Numbers(row.rune_group(), ','); }
const std::vector<int32>& RuneGroupPos(const Data::RuneWords& row) { return Numbers(row.pos(), ','); }

const Map<int32, int32>& ChestContent(const Data::ChestLottery& row) {
  static Memo<Map<int32, int32>> memo;
  return memo(row.lotteryitems(), [](const std::string& text) {  // "item:count;item:count"
    Map<int32, int32> items;
    for (auto& entry : Split(text, ';')) {
      auto pair = Util::GetIntArrayFromString(entry, ':');
      if (pair && pair->size() == 2) items[pair->front()] = pair->back();
    }
    return items;
  });
}
