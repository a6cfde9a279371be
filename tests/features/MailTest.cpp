/*
 * Checks the mailbox of a logged-in client, from the store that keeps the letters up to the screen
 * that lists them. The first test goes through the UI: it opens the screen, takes a gift, deletes
 * that letter, then closes and reopens. The other tests hand records or replies straight to the
 * store's handlers and read the result from the tips, the screen or the store. What depends on the
 * server is polled with Play, since answers come some frames after the request.
 */
#include "com/com_social.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_login.pb.h"
#include "cs/cs_mail.pb.h"
#include "cs/cs_transaction.pb.h"
#include "engine/template/ComponentNames.h"
#include "engine/template/Templates.h"
#include "engine/ui/Hands.h"
#include "features/friends/MailScreen.h"
#include "features/friends/MailScreenControl.h"
#include "net/NetDataMgr.h"
#include "net/records/Login.h"
#include "net/records/Mail.h"
#include "net/send/Common.h"
#include "net/send/Roles.h"
#include "tests/net/LoggedIn.h"
#include "tests/net/Play.h"
#include "tests/ui/GameUI.h"
#include "ui/GameUIRoots.h"
#include "ui/TittleBar.h"
#include "ui/UINetWaitting.h"
#include "ui/UISuspendTextMgr.h"

using namespace Proto::CS;

namespace {

class MailTest : public LoggedIn {
 protected:
  void SetUp() override {
    LoggedIn::SetUp();
    GameUI::OpenTop();
  }
};

TEST_F(MailTest, OpenedFilledClickedAndClosed) {
  server.Disturb(CT_Transaction, CC_SupplementTransactionInfoRes, {.copies = 0});  // mails don't wait for more of them
  GameUIRoots::Open<MailScreen>();
  EXPECT_FALSE(GameUIRoots::Get<MailScreen>());
  // Counts 0 while there is no screen, so it can be polled from before the screen exists until
  // both rows are in it.
  auto rows = [] {
    auto screen = GameUIRoots::Get<MailScreen>();
    return screen ? screen->control->grItemParent->object->ChildCount() : 0;
  };
  ASSERT_TRUE(Play([&] { return rows() == 2; }));
  auto screen = GameUIRoots::Get<MailScreen>();
  auto& control = *screen->control;
  EXPECT_EQ(control.object->Parent()->name, "fixedLayout2");
  World::Advance(0.02f);
  auto row = control.grItemParent->object->Child(0)->Get<MailScreenItemControl>();
  EXPECT_EQ(row->lbTitle->Text(), "Found in my nets");
  EXPECT_EQ(control.mailRewardsTip->lbTitle->Text(), "Found in my nets");
  EXPECT_TRUE(row->redpoint->ActiveSelf());

  const int64 gold = Store()->GetRoleBagItemVoQtyByDataId(1001);
  ASSERT_TRUE(ClickOnceShown([&] { return control.mailRewardsTip->btnGet; }));  // takes the gift
  auto gift = Store()->GetMailInfoByMailId(1);
  // The test doesn't rely on a certain id: it passes over ids without a letter and letters with
  // nothing attached.
  for (uint64 id = 2; id < 100 && (!gift || gift->drop_list().empty()); id++) gift = Store()->GetMailInfoByMailId(id);
  ASSERT_TRUE(gift);
  EXPECT_EQ(gift->drop_list(0).item_count(), 500);  // of two entries
  EXPECT_TRUE(Play([&] { return gift->is_picked(); }));
  // Measured against the amount read before the click, so it doesn't matter how much gold the
  // account starts with.
  EXPECT_EQ(Store()->GetRoleBagItemVoQtyByDataId(1001), gold + 500);
  World::AdvanceFor(1);
  ASSERT_TRUE(ClickOnceShown([&] { return control.mailRewardsTip->btnGet; }));  // deletes it
  EXPECT_TRUE(Play([&] { return rows() == 1; }));

  auto bar = GameUIRoots::Instance->object->GetBelow<TittleBar>(true);
  Hands::Click(bar->btnClose);  // closes the screen inside its own click
  EXPECT_FALSE(GameUIRoots::Get<MailScreen>());
  World::Advance(0.02f);
  // The handle taken earlier turns false once the closed screen is destroyed, which is why a frame
  // passes first.
  EXPECT_FALSE(screen);
  GameUIRoots::Open<MailScreen>();
  // A new screen lists one row, so the deletion is kept in the store and not just in the old list.
  EXPECT_TRUE(Play([&] { return rows() == 1; }));
}

TEST_F(MailTest, WhatManyLettersBringIsToldOnce) {
  auto letters = MakeShared<RecMailList>();
  auto picked = MakeShared<RecPickMailAttachment>();
  // Each id is also the amount of item 1001 in that letter: 1 + 2 + ... + 40 = 40 × 41 / 2 = 820,
  // told in a single tip.
  for (int32 id = 1; id <= 40; id++) {
    letters->mail.push_back({.Id = id, .Attachment = "1001:" + std::to_string(id)});
    picked->PickedMail += std::to_string(id) + ";";
  }
  Store()->HandlerMailList(letters);
  Store()->HandlerAllRewardsRes(picked);
  World::AdvanceFor(0.6f);
  auto tips = GameUIRoots::Instance->object->GetBelow<UISuspendTextMgr>(true)->tipsGrid->object;
  ASSERT_EQ(tips->ChildCount(), 1u);
  EXPECT_EQ(tips->GetBelow<Label>()->Text(), "Gold×820");
}

TEST_F(MailTest, AnotherLetterTurnsNoPage) {
  auto screen = GameUI::Show<MailScreen>();
  auto title = [&] { return screen->control->mailRewardsTip->lbTitle->Text(); };
  ASSERT_TRUE(Play([&] { return !title().empty(); }));  // the server's own letters
  auto letters = MakeShared<RecMailList>();
  // The same list grows: the first pass delivers letter 1, the second letters 1 and 2. The page
  // must stay on "1".
  for (int32 id = 1; id <= 2; id++) {
    letters->mail.push_back({.Id = id, .Title = std::to_string(id)});
    Store()->HandlerMailList(letters);
    screen->Update();
  }
  EXPECT_EQ(title(), "1");
}

// The city and the mailbox may both have asked.
TEST_F(MailTest, ADeliveryThatIsToldTwiceIsOne) {
  auto reply = MakeShared<SupplementTransactionInfoRes>();
  reply->add_transactions()->set_id("7");
  for (int32 i = 0; i < 2; i++) Store()->HandleSupplementMail(reply);
  EXPECT_EQ(Store()->GetMailInfoByMailType(Proto::Com::MT_Supplement).size(), 1u);
}

}  // namespace
