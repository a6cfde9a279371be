#include "tests/features/Growth.h"

#include "app/AppGlobal.h"
#include "com/com_item.pb.h"
#include "cs/cs_equip.pb.h"
#include "cs/cs_handbook.pb.h"
#include "cs/cs_rune.pb.h"
#include "data/data_equip.pb.h"
#include "data/data_item.pb.h"
#include "features/forge/CastingFurnaceControl.h"
#include "features/forge/CastingFurnaceScreen.h"
#include "features/forge/RoleBagWashInfo.h"
#include "features/forge/RoleBagWashInfoControl.h"
#include "features/forge/RuneBagInfo.h"
#include "features/forge/RuneInfoControl.h"
#include "features/items/RoleBagItemVo.h"
#include "net/NetDataMgr.h"
#include "net/send/Equips.h"
#include "net/send/Forge.h"
#include "net/send/Handbook.h"
#include "net/send/Runes.h"

using namespace CClientSendMessage;
using namespace Proto::CS;

namespace {

uint64 Piece(int32 dataId) { return AppGlobal::NetData()->GetRoleBagItemVoByDataId(dataId)->eInfo->item_info().id(); }

// What makes no sense is refused, and nothing is gone.
TEST_F(Growth, RefusedRequestsCostNothing) {
  const uint64 blade = Piece(10301001);
  const int32 id = static_cast<int32>(blade);
  const std::pair<const char*, std::function<void()>> kRequests[] = {
      {"no such drawing", [&] { SendEquipLegendCastingReq(77); }},
      {"a drawing that is a piece", [&] { SendEquipLegendCastingReq(id); }},
      {"no such next piece", [&] { SendEquipCastingReq(77, id); }},
      {"swallows itself", [&] { SendEquipMasterCastingReq(id, {id}); }},
      {"swallows nothing", [&] { SendEquipMasterCastingReq(id, {}); }},
      {"swallows what isn't there", [&] { SendEquipMasterCastingReq(id, {77}); }},
      {"one level for another", [&] { SendCastingEvolutionReq(id, -5); }},
      {"rolls an affix that it lacks", [&] { SendEquipWashReq(blade, {}, 1, 77, {}); }},
      {"keeps without a roll", [&] { SendEquipWashSaveReq(blade, {}, {}); }},
      {"no such rune", [&] { SendRuneOneCompoundReq(77); }},
      {"a rune that doesn't fit", [&] { SendRuneReplaceReq(blade, 1, 1, 60301, RRT_Equip); }},
      {"no such place", [&] { SendRuneReplaceReq(blade, 1, 9, 60101, RRT_Equip); }},
      {"no such link", [&] { SendRunePosRandomReq(blade, 7, {}); }},
      {"a collection that isn't complete", [&] { SendHandbookRewardReq({}, 77); }},
      {"no chest yet", [&] { CClientSendMessage::HandbookChestRewardReq(); }},
  };
  const std::string owned = Owned();
  for (auto& [what, send] : kRequests) {
    SCOPED_TRACE(what);
    send();
    Play([] { return false; }, 0.3f);
    GameUIRoots::CloseCurrentDialog();
    EXPECT_EQ(Owned(), owned);
  }
  EXPECT_EQ(OwnedAfterLogin(), owned);
}

// Whoever closes a screen at once still gets what he has paid for.
TEST_F(Growth, RepliesFindTheirScreenClosed) {
  auto store = AppGlobal::NetData();
  auto furnace = GameUI::Show<CastingFurnaceScreen>();
  ASSERT_TRUE(Click(furnace->control->bag->Cells().at(0)->btnItem));
  ASSERT_TRUE(Click(furnace->control->btnLegend));
  furnace->OnClose();
  ASSERT_TRUE(Play([&] { return static_cast<bool>(store->GetRoleBagItemVoByDataId(10401001)); }));

  auto piece = AppGlobal::roleBagItemVo = store->GetRoleBagItemVoByDataId(10301001);
  auto wash = GameUI::Show<RoleBagWashInfo>();
  ASSERT_TRUE(Click(wash->control->washBtn));
  ASSERT_TRUE(Click(wash->control->OK));
  wash->OnClose();
  ASSERT_TRUE(Play([&] { return piece->eInfo->equip_grow_info().is_have_wash(); }));

  RuneBagInfo::equipInfoVo = piece;
  RuneBagInfo::runeBagInfoType = RuneBagInfoType::equipRuneBtn;
  auto runes = GameUI::Show<RuneBagInfo>();
  ASSERT_TRUE(Click(RuneBagInfo::itemBtnEquips.at(0)));
  ASSERT_TRUE(Click(runes->control->btnEquip));
  runes->OnClose();
  ASSERT_TRUE(Play([&] { return piece->eInfo->equip_grow_info().runelink1(0).runeid() != 0; }));
  EXPECT_EQ(Owned(), OwnedAfterLogin());
}

}  // namespace
