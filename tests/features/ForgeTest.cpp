#include "app/AppGlobal.h"
#include "com/com_item.pb.h"
#include "data/data_equip.pb.h"
#include "data/data_rune.pb.h"
#include "features/forge/RuneBagInfo.h"
#include "features/forge/RuneInfoControl.h"
#include "features/items/RoleBagItemVo.h"
#include "net/NetDataMgr.h"
#include "tests/features/Growth.h"

namespace {

class ForgeTest : public Growth {
 protected:
  static Shared<RoleBagItemVo> Piece(int32 dataId) { return AppGlobal::NetData()->GetRoleBagItemVoByDataId(dataId); }
};

class RuneTest : public ForgeTest {
 protected:
  void SetUp() override {
    Growth::SetUp();
    RuneBagInfo::equipInfoVo = piece = Piece(10301001);
    RuneBagInfo::runePosInfo = nullptr;
    RuneBagInfo::runeInfo = nullptr;
    RuneBagInfo::runeBagInfoType = RuneBagInfoType::equipRuneBtn;
    screen = GameUI::Show<RuneBagInfo>();
    ASSERT_TRUE(screen);
  }
  const Proto::Com::RunePosInfo& Place(int32 i) const { return piece->eInfo->equip_grow_info().runelink1(i); }
  bool IsAwake() const {
    return AppGlobal::NetData()->GetRuneWordsState(1, piece->eInfo->equip_grow_info().runelink1(), 1);
  }

  Shared<RoleBagItemVo> piece;
  Handle<RuneBagInfo> screen;
};

TEST_F(RuneTest, SetsMergesAndTakesOut) {
  auto& control = *screen->control;
  ASSERT_TRUE(Click(RuneBagInfo::itemBtnEquips.at(0)));  // empty: the bag shows what fits
  EXPECT_EQ(RuneBagInfo::runeBagType, RuneBagType::attack);
  ASSERT_TRUE(Click(control.btnEquip));
  ASSERT_TRUE(Play([&] { return Place(0).runeid() == 60101; }));
  ASSERT_TRUE(Play([&] { return control.btnUpLevelEquip->ActiveInHierarchy(); }));
  ASSERT_TRUE(Click(control.btnUpLevelEquip));
  ASSERT_TRUE(Play([&] { return Place(0).runeid() == 60102; }));
  EXPECT_EQ(Piece(60101)->rInfo->item_info().overlap_count(), 3);
  EXPECT_EQ(Piece(60102)->rInfo->equipnum(), 1);
  ASSERT_TRUE(Play([&] { return control.btnUnEquip->ActiveInHierarchy(); }));
  ASSERT_TRUE(Click(control.btnUnEquip));
  ASSERT_TRUE(Play([&] { return Place(0).runeid() == 0; }));
  EXPECT_EQ(Piece(60102)->rInfo->equipnum(), 0);
  EXPECT_EQ(Owned(), OwnedAfterLogin());
}

TEST_F(RuneTest, AWholeWordIsSetAtOnce) {
  auto& control = *screen->control;
  EXPECT_FALSE(IsAwake());
  auto words = control.runeWordArea->object->FindBelow("runeWordTable");
  ASSERT_EQ(words->ChildCount(), 1u);
  ASSERT_TRUE(Click(words->Child(0)->FindBelow("CheckBtn")));
  ASSERT_TRUE(Play([&] { return IsAwake(); }));
  EXPECT_EQ(Piece(60301)->rInfo->equipnum(), 1);
  EXPECT_EQ(Owned(), OwnedAfterLogin());
}

}  // namespace
