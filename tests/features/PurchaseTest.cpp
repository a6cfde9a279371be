#include "com/com_role.pb.h"
#include "cs/cs_shop.pb.h"
#include "data/data_normal_goods.pb.h"
#include "engine/ui/Widgets.h"
#include "features/shop/CommonBuyItem.h"
#include "features/shop/GoodItem.h"
#include "net/NetDataMgr.h"
#include "tests/ui/GameUI.h"
#include "ui/DropItemInfo.h"
#include "ui/dialogs/PopDialogScreen.h"
#include "ui/dialogs/PopDialogScreenControl.h"

namespace {

class PurchaseTest : public GameUI {
 protected:
  void SetUp() override {
    GameUI::SetUp();
    dialog = GameUIRoots::Instance->CommonBuyItem;
    Store()->RoleBaseInfo->set_diamond(800);
  }
  // The count that the player has typed or chosen, and what it costs.
  std::string Seen() const { return dialog->btnNum->Value() + " for " + dialog->labMoney->Text(); }
  std::string Click(Handle<Component> button) const {
    World::Advance(0.02f);
    Hands::Click(button->object);
    return Seen();
  }
  Handle<CommonBuyItem> dialog;
};

TEST_F(PurchaseTest, CountsAndAsksForWhatIsMissing) {
  EXPECT_FALSE(dialog->object->ActiveSelf());
  dialog->InitExchangeItem(1134);
  EXPECT_EQ(dialog->icon->itemName->Text(), "Summoning ticket");
  EXPECT_EQ(Seen(), "1 for 150");
  EXPECT_EQ(GameUIRoots::GetJoystickControlCount(), -1);
  Click(dialog->btnNum);  // what he writes takes the place of the first count, too
  Hands::Type("3");
  EXPECT_EQ(Seen(), "3 for 450");
  EXPECT_EQ(Click(dialog->btnOne), "1 for 150");
  EXPECT_EQ(Click(dialog->btnDel), "1 for 150");
  EXPECT_EQ(Click(dialog->btnAdd), "2 for 300");
  EXPECT_EQ(Click(dialog->btnMax), "5 for 750");
  for (const char* tooMany : {"20000", "99999999999"}) {
    dialog->btnNum->SetValue(tooMany);
    EXPECT_EQ(Seen(), "9999 for 1499850") << tooMany;
  }
  dialog->btnNum->SetValue("2x");
  EXPECT_EQ(Seen(), "2 for 300");
  EXPECT_EQ(Click(dialog->btnOne), "1 for 150");

  Store()->RoleBaseInfo->set_gold(0);
  dialog->InitExchangeItem(1000);  // for soul jade, of which there is none
  Click(dialog->btnBuy);
  World::Advance(0.02f);
  EXPECT_EQ(GameUIRoots::GetPopDiagQueueCount(), 1);
  Hands::Press(Keys::Escape);  // no, thanks
  Click(dialog->sprBack);
  World::AdvanceFor(0.1f);
  EXPECT_FALSE(dialog->object->ActiveSelf());
  EXPECT_EQ(GameUIRoots::GetJoystickControlCount(), 0);
}

TEST_F(PurchaseTest, GoodsThatGetDearer) {
  Data::NormalGoods row;
  row.set_items("1134,5");
  row.set_currency_type(1000);
  row.set_price(100);
  row.set_up_step(50);
  row.set_max_price(300);
  auto goods = SceneObject::Create("goods")->Add<GoodItem>();
  goods->normalGood = &row;
  goods->exchangeGoodNormalGood = MakeShared<Proto::CS::ExchangeNormalGood>();
  goods->exchangeGoodNormalGood->set_exchangetime(2);
  dialog->InitGoodId(goods, "", "2 left", 99);
  EXPECT_EQ(Seen(), "1 for 200");
  EXPECT_EQ(dialog->labGoodNumber->Text(), "[i]x[/i]5");
  EXPECT_EQ(Click(dialog->btnMax), "3 for 750");  // a fourth one would cost 300
  EXPECT_EQ(Click(dialog->btnAdd), "4 for 1050");
}

}  // namespace
