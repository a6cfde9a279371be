/*
 * Checks that each answer reaches the one who asked for it, even when a connection breaks or an
 * answer never comes. No server takes part: ConnectToNobody() begins a new connection, and
 * Answer() hands a made-up message to the handler as if it had arrived. The callbacks append to
 * one string, so a single comparison shows who heard what, and in which order.
 */
#include "cs/cs_def.pb.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_questsystem.pb.h"
#include "engine/scene/Time.h"
#include "net/send/Levels.h"
#include "net/send/Quests.h"
#include "tests/net/Answer.h"
#include "tests/ui/GameUI.h"
#include "ui/UINetWaitting.h"

using namespace Proto::CS;

namespace {

class AskedTest : public GameUI {
 protected:
  void SetUp() override {
    GameUI::SetUp();
    ConnectToNobody();
  }
  void AskFor(const std::string& name) {
    CClientSendMessage::SendRandomDiceReq(0, 0, 0, "", 1, [this, name](const CNetRecvMsg& msg) {
      heard += name + std::to_string(msg.GetMsgData<RandomDiceRes>()->dicemulti()) + " ";
    });
  }
  static void Throw(int32 number) {
    RandomDiceRes reply;
    reply.set_dicemulti(number);
    Answer(CT_Instance, CC_RandomDiceRes, reply);
  }
  std::string heard;
};

TEST_F(AskedTest, EachHearsOnlyHisOwnAnswer) {
  for (const char* name : {"a", "b"}) AskFor(name);
  // The third answer has no asker left and must go unheard.
  for (int32 number : {1, 2, 3}) Throw(number);
  EXPECT_EQ(heard, "a1 b2 ");

  AskFor("cut off");
  // The new connection drops the older question, so 4 belongs to "c".
  ConnectToNobody();
  AskFor("c");
  Throw(4);
  AskFor("forgotten");
  // After twenty seconds "forgotten" is given up; otherwise it would take the 5 meant for "d".
  Time::unscaledTime += 20;
  AskFor("d");
  Throw(5);
  EXPECT_EQ(heard, "a1 b2 c4 d5 ");

  AskFor("lost");
  ConnectToNobody();
  AskFor("login");
  for (int32 number : {6, 7}) Throw(number);  // the login's own, and one told by itself: the hero isn't back yet
  EXPECT_TRUE(UINetWaitting::HasResponse(CT_Instance, CC_RandomDiceRes)) << "it will be asked anew";
  UINetWaitting::RemoveAll();  // he plays another hero
  AskFor("next");
  Throw(8);
  EXPECT_FALSE(UINetWaitting::HasResponse(CT_Instance, CC_RandomDiceRes)) << "the next hero waits for the last one";
}

// Of two that are told at the same time only the first one has arrived.
TEST_F(AskedTest, WhatIsDoneIsToldAgainAfterABrokenLine) {
  for (int32 i = 0; i < 2; i++) CClientSendMessage::SendQuestInfoUpdateReq(QuestCompleteType::DodgeUse, 1, 0, 0);
  Answer(CT_QuestSystem, CC_QuestChapterInfoUpdateRes, "{}");
  // One report is still unanswered when the line breaks, so it must be waited for again.
  ConnectToNobody();
  CClientSendMessage::EndLostWaits(CClientSendMessage::GameLogicProcessLayer());
  EXPECT_TRUE(UINetWaitting::HasResponse(CT_QuestSystem, CC_QuestChapterInfoUpdateRes));
}

}  // namespace
