/*
 * Runs the display of a duel. Init works out the sides and fills the cards, then ReadyGame starts
 * CountDown, either from here or when the loading panel closes. CountDown hands over to
 * UpdateRoundTime, which drives the clock and the timed buffs, and to AwaitBoss. Both games keep
 * step through the Clock of NetworkSoloMgrServer, which the host advances and At waits for.
 * TurnEnd clears the display after a round.
 */
#include "features/versus/PVPFightScreen.h"

#include "app/AppGlobal.h"
#include "app/loading/LoadingPanel.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "com/com_role.pb.h"
#include "core/MsgConst.h"
#include "core/TimerBehaviour.h"
#include "core/common/Typed.h"
#include "core/ex/Parse.h"
#include "cs/cs_login.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "engine/scene/Time.h"
#include "features/city/MainCityScreen.h"
#include "features/friends/PlayerInfoItem.h"
#include "features/rooms/GameNetPortal.h"
#include "features/session/MultiplayManager.h"
#include "features/session/NetworkUserData.h"
#include "features/session/modes/NetworkSoloMgrClient.h"
#include "features/session/modes/NetworkSoloMgrServer.h"
#include "features/versus/PVPFightControl.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqEventManager.h"
#include "level/XoqLevelLogicInterface.h"
#include "level/XoqTriggerActionType.h"
#include "net/NetDataMgr.h"
#include "net/relay/RelayManager.h"
#include "ui/GameUIRoots.h"
#include "ui/Pictures.h"
#include "ui/SmallWords.h"
#include "ui/fight/FightUICommonControl.h"
#include "ui/fight/FightUICommonPanel.h"
#include "xml_data/data_pvp_rule.pb.h"

namespace {

// The two sides add up to 3, so 3 minus one side gives the other. Init and AddFightBuff rely on
// these numbers.
constexpr int32 kDefends = 1, kAttacks = 2;
// The timer has a name so that it can be replaced by a new round and removed when the round or the
// screen ends.
constexpr const char* kBossTimer = "BossTips";

void ShowCamp(int32 camp, Handle<Sprite> picture, Handle<Label> text) {
  // A card without these widgets, or a side such as 0, is left unchanged.
  if (!picture || !text || (camp != kAttacks && camp != kDefends)) return;
  picture->spriteName = camp == kAttacks ? "Icon_Arena_Attack" : "Icon_Arena_Defense";
  text->SetText(GetUIText(camp == kAttacks ? "UIPVPBattleAttack" : "UIPVPBattleDefener"));
}

}  // namespace

// ---- Cards

void PVPBattleRoleItem::Fields(FieldList& f) {
  // One type serves several kinds of card, so each part is Optional and has to be tested before
  // its members are used.
  f("head", head, Optional)("headImage", headImage, Optional)("camp", camp, Optional);
  f("playerName", playerName, Optional)("fightPower", fightPower, Optional)("killCount", killCount, Optional);
  f("ping", ping, Optional)("dieCount", dieCount, Optional)("defOrAtk", defOrAtk, Optional);
  f("effGamepoint", effGamepoint, Optional);
}

void PVPBattleRoleItem::Init(const Proto::CS::OtherRoleInfoRes& roleInfo, int32 teamCamp) {
  const auto& role = roleInfo.roleinfo();
  if (head) MainCityScreen::SetHeadIconNameByJob(head, role.role_job(), role.skill_type());
  // Two different things are called camp: the one in the role belongs to the player and gives this
  // icon, while teamCamp is the side in this duel.
  if (camp) PlayerInfoItem::LoadCampIcon(role.camp(), camp, 1);
  SetTxt(fightPower, role.combat_power());
  SetTxt(killCount, 0);
  SetTxt(ping, 0);
  SetTxt(playerName, CommonUtil::Typed(role.name()));
  ShowCamp(teamCamp, headImage, defOrAtk);
}

void PVPBattleRoleItem::UpdateInfo(int32 kills, int32 delay, int32 deaths) {
  SetTxt(killCount, kills);
  SetTxt(ping, delay);
  SetTxt(dieCount, deaths);
}

// ---- Who fights

void PVPFightScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  Listen(UIMsg::PVP_BuffAdd, On<&PVPFightScreen::OnBossKilled>(this));
  Listen(UIMsg::PVP_DisConnect, On<&PVPFightScreen::OnDisConnect>(this));
  Listen(MsgConst::Msg_MonsterDie, {this, [this](const Message<MsgConst>& message) {
                                      auto monster = message.sender.As<EntityMonsterNormal>();
                                      // Only the boss's death takes the hint away; ordinary
                                      // monsters leave it.
                                      if (monster && monster->monsterInfo->IsBoss()) Show(control->campTips, false);
                                    }});
  CommonUtil::PictureSwitch(control->PVP_HelpPanel, "Pic_kezhi");
  client = RelaySceneClient::Instance.As<NetworkSoloMgrClient>();
  // Hiding the object is also the sign for ReadyGame not to start the count-down.
  if (!AppGlobal::isInPvp || !client) return Show(control->object, false);  // the line was lost while it loaded
  Init();
  if (!GameUIRoots::Get<LoadingPanel>()) ReadyGame();  // otherwise that one starts it when it closes
}

void PVPFightScreen::Init() {
  const int32 camp = client->teamCamp;
  // Each game knows only its own side and derives the host's from it. For side 2, the host gets
  // serverCamp 2 and clientCamp 1, and a guest gets serverCamp 1 and clientCamp 2.
  serverCamp = AppGlobal::isServer() ? camp : 3 - camp;
  clientCamp = 3 - serverCamp;
  if (camp == kAttacks || camp == kDefends)
    control->campTips->SetText(GetUIText(camp == kAttacks ? "UIPVPBattleAttack" : "UIPVPBattleDefener") +
                               GetUIText("uiColon") +
                               GetUIText(camp == kAttacks ? "UIPVPAttackTips" : "UIPVPDefenerTips", {"30", "100%"}));
  // An empty player list has two meanings: a duel against a mirror, if one was agreed and its
  // image is there, or an opponent who has left.
  isAttackMirror =
      client->networkPlayerList.empty() && MultiplayManager::Instance()->IsAgainstMirror && Store()->curImageInfo;
  if (isAttackMirror)
    Server()->SwapMirrorServerRpc();
  else if (client->networkPlayerList.empty())
    OnDisConnect();  // while it was loading
  EnableBattleUI(true);
  ShowCards();
  ShowTime(0);
  control->CurRoundText->SetText(GetUIText("UIPVPBattleRound", {"1/1"}));
  control->PVP_Session->SetText(GetUIText("UIPVPBattleRound", {std::to_string(roundCount)}));
  PlaceMarks();
  // Has to follow EnableBattleUI(true), which releases the same hold.
  buttons_ = true;  // until the count-down is over: the heroes already stand there while the game shows both fighters
}

// Goes through client, so it can only be used while the connection stands; At tests this first.
Handle<NetworkSoloMgrServer> PVPFightScreen::Server() const { return client->Get<NetworkSoloMgrServer>(); }

void PVPFightScreen::ShowCards() {
  auto portal = GameNetPortal::Instance();
  for (auto& [id, member] : portal->ConnectPlayerDic) {
    // Remembered for OnDisConnect, which has to name the one who left.
    if (id != portal->LocalClientId()) otherConnectID = id;
    if (member->mOtherRoleInfoRes) ShowSide(id == RelayManager::kHost, *member->mOtherRoleInfoRes);
  }
  // A mirror has no connection of its own and so is missing from the loop above. It takes the
  // guest's card.
  if (auto image = Store()->curImageInfo; image && isAttackMirror) ShowSide(false, *image);
}

void PVPFightScreen::ShowSide(bool isServer, const Proto::CS::OtherRoleInfoRes& role) {
  const int32 camp = isServer ? serverCamp : clientCamp;
  (isServer ? control->serverList : control->clientList)->Init(role, 0);
  (isServer ? control->upServerInfo : control->upClientInfo)->Init(role, camp);
  ShowCamp(camp, isServer ? control->serverCampPic : control->clientCampPic,
           isServer ? control->serverCampText : control->clientCampText);
}

void PVPFightScreen::PlaceMarks() {
  auto panel = GameUIRoots::Get<FightUICommonPanel>();
  // Without the fight panel there are no buttons to mark, and the anchors stay as they are.
  if (!panel) return;
  control->red_btn->SetAnchor(panel->GetBrokenbtnPos(), 0, 28, 0, -28);
  control->blue_bun->SetAnchor(panel->GetSkillBtnPos(), -7, 23, 12, -23);
}

void PVPFightScreen::EnableBattleUI(bool enable) {
  Show(control->BattleUpInfo, enable);
  // The hold works the other way round: it is on while the battle display is off.
  buttons_ = !enable;
  Show(control->PVP_HelpPanel, enable);
  Show(control->PVP_ButtonTip, enable);
}

// ---- The count-down

// Whose game has loaded later joins in, and who is early waits.
Wait PVPFightScreen::At(int32 second) {
  // Seconds count from the start of the fight, so those of the count-down are negative. The host
  // sets the Clock when its own time is due, and both games go on once the Clock has reached the
  // second. A late guest finds it already passed and does not wait; an early one waits for the
  // host. Without a duel object only the local time counts.
  return Until([=, this, duel = client ? Server() : nullptr] {
    const bool isDue = Time::time >= begin_ + second;
    if (!duel) return isDue;
    if (isDue && duel->IsHost()) duel->Clock.Set(second);
    return duel->Clock >= second;
  });
}

void PVPFightScreen::ReadyGame() {
  if (control->object->ActiveInHierarchy()) StartRoutine(CountDown());  // hidden: the line was lost before
}

Routine PVPFightScreen::CountDown() {
  XoqEventManager::SendToLevel("AllCameraStartEvents", XoqTriggerActionType::AllCamera_FixCameraPos);  // to the foe
  roundCount++;
  // The moment of second 0 lies ahead by the length of the count-down.
  begin_ = Time::time + NetworkSoloMgrServer::kCountDown;
  control->CurRoundText->SetText(GetUIText("UIPVPBattleRound", {std::to_string(roundCount)}));
  control->upClientInfo->UpdateInfo(0, 0, 0);
  control->upServerInfo->UpdateInfo(0, 0, 0);
  Show(control->PVP_BattleInfo, false);
  Show(control->PVP_Ready, true);
  // The clock of the last round must end, or two routines would write the time and give buffs.
  if (updateRoundTime) {
    control->StopRoutine(updateRoundTime);
    ShowTime(0);
  }
  EnableBattleUI(false);
  joystick_ = true;
  Show(control->BlackWall, false);

  Show(control->PVP_Ready_Num, true);
  Show(control->PVP_ReadyEff, true);
  SoundManager::PlayUISound(UISoundID::PVPCountDown);
  for (int32 number = 3; number > 0; number--) {
    control->PVP_Ready_Num->spriteName = "Img_Arena_Time_" + std::to_string(number);
    // The 3 stays until second -4, the 2 until -3 and the 1 until -2. The word for the fight then
    // fills the two seconds up to 0.
    AWAIT(At(-1 - number));
  }
  Show(control->PVP_Ready_Num, false);
  Show(control->PVP_Ready_Fight, true);
  AWAIT(At(0));

  constexpr int32 kMonsters = 101;
  if (auto level = XoqComplexLevelConfig::Instance()->levelLogicInterface) level->Level_Send_AI(kMonsters, 0, "stear");
  Show(control->PVP_Ready_Fight, false);
  joystick_ = false;
  // The connection may have gone during the waits, so client is tested again.
  if (client) client->ReleaseMirror();
  Show(control->PVP_Ready, false);
  Show(control->PVP_ReadyEff, false);
  EnableBattleUI(true);
  // Kept so that the next count-down can stop it.
  updateRoundTime = StartRoutine(UpdateRoundTime());
  AwaitBoss();
}

void PVPFightScreen::AwaitBoss() {
  const CustomRoomProperty& room = *MultiplayManager::Instance()->RoomProperty;
  // A text such as "12,3" means monster 12 at group 3; with fewer than two parts no boss is
  // planned.
  const auto boss = Split(room.RandomEnemyPos, ',');  // monster, group of spawn points
  if (boss.size() < 2) return Console::Error("This duel has no boss");
  // Captures the label and the parsed text but not the screen, as it runs much later from a timer.
  auto appear = [boss, hint = control->campTips] {
    // Tested when the timer fires, not when it is set, as the fight may be decided in between.
    if (BattleSceneManager::Instance()->IsOver()) return;  // one of them has just fallen
    BattleSceneManager::Instance()->CreatePVPMonsterByMonsteID(Ex::ParseInt(boss[0]), Ex::ParseInt(boss[1]), 0);
    Tip("UIPVPBossShow");
    hint->SetText(GetUIText("UIPVPBossShow"));
    TimerBehaviour::After(5, [hint] { Show(hint, true); });  // once the tip has gone
    // The hint is visible for seven seconds, from the fifth to the twelfth after the boss appears.
    TimerBehaviour::After(12, [hint] { Show(hint, false); });
  };
  // An earlier timer goes first, so that a round has one boss at most.
  TimerBehaviour::Instance()->RemoveTimer(kBossTimer);
  TimerBehaviour::After(static_cast<float>(room.RandomTime), appear, false, kBossTimer);
}

// ---- The clock

void PVPFightScreen::ShowTime(int32 seconds) {
  // Seconds below ten get a leading zero: 65 becomes 1:05 and 600 becomes 10:00.
  control->CurRoundTimeText->SetText(std::to_string(seconds / 60) + (seconds % 60 < 10 ? ":0" : ":") +
                                     std::to_string(seconds % 60));
}

Routine PVPFightScreen::UpdateRoundTime() {
  constexpr int32 kHurry = 30;  // s that the attacker has
  const auto rules = DataManager::Instance()->GetPVPRuleStartTime();
  // The attacker is marked for the first 30 seconds, after which the mark moves to the defender.
  MarkSide(kAttacks);
  // Every second is gone through in turn. A game that is behind catches up quickly, as At does not
  // hold it, and skips no rule on the way.
  for (int32 time = 0; client; time++) {  // it goes with the connection
    ShowTime(time);
    if (time == kHurry) {
      MarkSide(kDefends);
      Show(control->campTips, false);
    }
    for (auto& rule : rules.Or(time)) AddFightBuff(rule);
    AWAIT(At(time + 1));
  }
}

void PVPFightScreen::MarkSide(int32 camp) {
  auto card = serverCamp == camp ? control->upServerInfo : control->upClientInfo;
  // The effect is moved instead of copied, so just one side carries it at a time.
  control->effUI->SetParent(card->effGamepoint, false);
  Show(control->effUI, true);
}

// Gives the fighters a random buff. The host draws for both.
void PVPFightScreen::AddFightBuff(Ptr<Data::PvpRule> rule) {
  // A rule for side 0 is meant for both fighters.
  const int32 camp = Ex::ParseInt(rule->effect_camp());
  for (auto& [role, fighter] : client->playerMainDic) {
    // With two fighters, whoever is not the own player must be on the other side. If teamCamp is
    // 1, a rule for side 2 reaches only the opponent.
    const int32 own = fighter == client->playerMain ? client->teamCamp : 3 - client->teamCamp;
    if (camp == own || camp == 0)
      Server()->PVPBuffClientRpc(role, DataManager::Instance()->GetPVPRuleRandonBuffID(rule));
  }
}

void PVPFightScreen::OnBossKilled(const Message<UIMsg>& message) {
  auto killer = message.data.As<EntityBase>();
  auto rule = DataManager::Instance()->GetPVPRuleByRule("3");
  // The exchange comes first in the test, so the first message sets the flag and later ones end
  // here. The buff is given once at most while the screen lives.
  if (std::exchange(isBossBuffGiven_, true) || !killer || !rule) return;
  // The message carries the fighter, while the call needs the role's key, so the dictionary is
  // searched for it.
  for (auto& [role, fighter] : client->playerMainDic)
    if (fighter == killer) Server()->PVPBuffClientRpc(role, DataManager::Instance()->GetPVPRuleRandonBuffID(rule));
}

// ---- The end

void PVPFightScreen::OnDisConnect() { Server()->DisConnect(otherConnectID); }

void PVPFightScreen::TurnEnd() {
  EnableBattleUI(false);
  // Without this a boss could still appear after the round is decided.
  TimerBehaviour::Instance()->RemoveTimer(kBossTimer);
  Show(control->campTips, false);
  if (auto panel = GameUIRoots::Get<FightUICommonPanel>()) panel->ReturnToFree();
  // Stays over the scene until the next CountDown hides it.
  Show(control->BlackWall, true);
  control->BlackWall->PlayFrom(0, 0.9f, 1);
  Show(control->effUI, false);
}

void PVPFightScreen::OnClose() {
  // A second call does nothing.
  if (IsClosed()) return;
  // The timer belongs to TimerBehaviour, not to the screen, and would otherwise go on after it has
  // closed.
  TimerBehaviour::Instance()->RemoveTimer(kBossTimer);
  ScreenBase::OnClose();
}

SCREEN(PVPFightScreen);
