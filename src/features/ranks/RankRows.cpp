/*
 * Turns the rows of the various rankings into one common entry and draws it, together with guild
 * rows and the player's own line. The constructors take over what each record has and leave the
 * rest at its default, and Init hides the parts whose value is missing. Place, combat power and
 * camp are drawn by shared functions, so list rows and the own line follow the same rules. What a
 * click on a row does is given by the screen, which also calls it without a click.
 */
#include "features/ranks/RankRows.h"

#include "app/Presets.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_instance_rank.pb.h"
#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "core/common/Typed.h"
#include "cs/cs_combat_rank.pb.h"
#include "cs/cs_endless_cloister.pb.h"
#include "cs/cs_invade_rank.pb.h"
#include "cs/cs_team_battle.pb.h"
#include "cs/cs_warrior_trail.pb.h"
#include "data/Formatting.h"
#include "data/Language.h"
#include "engine/ui/Widgets.h"
#include "features/forge/RoleInfoScreen.h"
#include "features/friends/HeadIconInfo.h"
#include "features/friends/PlayerInfoItem.h"
#include "features/guild/GuildData.h"
#include "features/guild/GuildInfoPanel.h"
#include "features/guild/GuildScreen.h"
#include "features/ranks/RankDetailPanelScreen.h"
#include "net/NetDataMgr.h"
#include "net/records/Guild.h"
#include "net/records/RankSeason.h"
#include "ui/ComeBack.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

using CommonUtil::Typed;

// ---- Out of the records

namespace {

template <class Row>
void TakeRole(RankEntry& entry, const Row& row) {
  // The record types are unrelated and merely share the names of these accessors, hence the
  // templates. A row type lacking one of them doesn't compile.
  entry.rank = row.rank();
  // The id comes as text. If it can't be read as a number it becomes 0, which later means that no
  // profile can be asked for.
  entry.role = ParseNumber<uint64>(row.uid()).value_or(0);
  // The names cross over: the row's roleid is the entry's job, and its jobid is the skill type.
  // Other constructors below do the same.
  entry.job = row.roleid();
  entry.skillType = row.jobid();
}

// Reads a row of those rankings that count points.
template <class Row>
void TakeScore(RankEntry& entry, const Row& row) {
  TakeRole(entry, row);
  entry.name = row.role_name();
  entry.power = row.role_cp();
  // In these rows curlevel is the role's level. In the rows read by TakeLevel the level is rolelv,
  // and where those have a curlevel it is shown as the layer.
  entry.packedLevel = row.curlevel();
  entry.value = std::to_string(row.host_score());
  entry.camp = row.role_camp();
  entry.head = row.head_icon_info();
}

template <class Row>
void TakeLevel(RankEntry& entry, const Row& row) {
  // Sets neither value nor head, since the rows that come through here differ in both; the
  // constructors add them.
  TakeRole(entry, row);
  entry.name = row.name();
  entry.power = row.cp();
  entry.packedLevel = row.rolelv();
  entry.camp = row.camp();
}

}  // namespace

RankEntry::RankEntry(const Proto::CS::TeamBattleRankRow& row) { TakeScore(*this, row); }
RankEntry::RankEntry(const Proto::CS::TTOBRankRow& row) { TakeScore(*this, row); }
RankEntry::RankEntry(const Proto::Com::InstanceRankRankRow& row) { TakeScore(*this, row); }
RankEntry::RankEntry(const Proto::CS::EndlessRankRow& row) {
  TakeLevel(*this, row);
  layer = std::to_string(row.curlevel());
  value = Ex::FormatMs(static_cast<int32>(row.totaltime()), 2);
  head = row.head_icon_info();
}
RankEntry::RankEntry(const Proto::Com::RankRow& row) {
  TakeLevel(*this, row);
  layer = std::to_string(row.curlevel());
  // The head is not filled from this row, so the entry keeps an empty one and Init passes that on
  // with job and skill type.
  value = Ex::FormatMs(static_cast<int32>(row.totaltime()), 2);
}
RankEntry::RankEntry(const Proto::CS::InvadeRankRow& row) {
  TakeLevel(*this, row);
  value = std::to_string(row.value());
  head = row.head_icon_info();
}
RankEntry::RankEntry(const Proto::CS::CombatRankRow& row)
    : rank(row.rank()),
      role(row.id()),
      name(row.rolename()),
      packedLevel(row.rolelevel()),
      value(std::to_string(row.rolecombat())),
      camp(row.rolecamp()),
      job(row.roleid()),
      skillType(row.jobid()),
      head(row.headiconinfo()) {}
RankEntry::RankEntry(const RecordInfo& row)
    : rank(row.RankIndex),
      role(row.Uid),
      name(row.ProfileName),
      power(std::to_string(row.CombatNum)),
      packedLevel(row.Level),
      value(row.GetPassTime()),
      camp(row.Camp),
      job(row.RoleId),
      skillType(row.JobId) {
  // This record holds the three ids singly, so they are put together into the message that the
  // other rows bring ready-made.
  head.set_headshot_id(row.HeadshotId);
  head.set_headframes_id(row.HeadframeId);
  head.set_title_id(row.TitleId);
}

// ---- Rows

void ShowPlace(Handle<Sprite> medal, Handle<Label> number, int32 place) {
  // Medal and number exclude each other. Place 2 shows Pic_Rank_2, place 7 shows the number 7, and
  // place 0 has no medal and gets the words for not being ranked.
  const std::string* name = RankDetailPanelScreen::rankSpName().Find(place);
  Show(medal, name);
  Show(number, !name);
  if (name)
    medal->spriteName = *name;
  else
    number->SetText(place < 1 ? GetUIText("uiRank_lbNoInRank") : std::to_string(place));
}

void ShowPower(Handle<Label> power, bool isShown, Handle<Label> name, Handle<Sprite> camp) {
  // Name and camp share the height with the power label. With the power at -12 they move up to 12,
  // mirrored about the middle; when it is hidden they go to 0.
  Show(power, isShown);
  for (Handle<Widget> part : {Handle<Widget>(name), Handle<Widget>(camp)})
    if (part) part->object->localPosition.y = isShown ? -power->object->localPosition.y : 0;
}

void ShowCamp(int32 camp, Handle<Sprite> sign, Handle<Label> name) {
  constexpr float kGap = 8;
  PlayerInfoItem::LoadCampIcon(camp, sign, 1);
  if (!sign) return;
  // Positions are taken as centres, so half a width leads to the edge. A sign at -100 with width
  // 40 has its left edge at -120.
  const float left = sign->object->localPosition.x - static_cast<float>(sign->Width()) / 2;
  // Without a camp the name moves into the sign's room. From a left edge of -120, a name 100 wide
  // is centred at -22 with a camp and at -70 without.
  const float room = camp ? static_cast<float>(sign->Width()) + kGap : 0;
  name->object->localPosition.x = left + room + static_cast<float>(name->Width()) / 2;
}

void RankDetailItem::Fields(FieldList& f) {
  // One class serves the rows of roles and of guilds; the parts marked Optional need not be in
  // both.
  f("lbRank", lbRank)("lbName", lbName)("lbLeve", lbLeve, Optional)("lbCombat", lbCombat)("lbLayer", lbLayer, Optional);
  f("lbTime", lbTime)("lbTime1", lbTime1, Optional)("spRank", spRank)("spIcon", spIcon)("spCamp", spCamp, Optional);
  f("spHeadFrame", spHeadFrame, Optional)("spLvFrame", spLvFrame, Optional);
}

void RankDetailItem::BindRow(Action<> onClick) {
  // Kept apart from the click so that the screen can choose a row by itself; the sound belongs to
  // the click alone.
  eventCallback = std::move(onClick);
  BindClick(this, {this, [this] {
                     eventCallback();
                     SoundManager::PlayUISound(UISoundID::RankItemChange);
                   }});
}

void RankDetailItem::Init(const RankEntry& entry, Action<> onClick) {
  BindRow(std::move(onClick));
  ShowPlace(spRank, lbRank, entry.rank);
  lbName->SetText(Typed(entry.name));
  lbLeve->SetText(NetDataMgr::GetToplevelByRankLevel(entry.packedLevel));
  ShowPower(lbCombat, !entry.power.empty(), lbName, spCamp);
  // An empty power still gets its caption here, which does no harm to the display because
  // ShowPower has just hidden the label.
  lbCombat->SetText(GetUIText("uiRank_lbCombat") + entry.power);
  Show(lbLayer, entry.layer.has_value());
  lbLayer->SetText(entry.layer.value_or(""));
  Show(lbTime, !entry.value.empty());
  lbTime->SetText(entry.value);
  HeadIconInfo::SetHeadIconByHeadIconNetInfo(spIcon, spHeadFrame, spLvFrame, entry.head, entry.job, entry.skillType);
  // Comes after the name has been set, because the name's position is worked out from its width.
  ShowCamp(entry.camp, spCamp, lbName);
  // Who he is. Without a number nobody can say.
  PlayerInfoItem::LoadJobIcon(0, spIcon, true, Action<>(this, [role = entry.role] {
                                if (role == 0) return;
                                if (auto ranks = GameUIRoots::Get<RankDetailPanelScreen>())
                                  RoleInfoScreen::ShowOtherRoleInfo(
                                      role, ranks->mPanelRoot,
                                      [] {
                                        // Looked up again, since the profile is opened by an
                                        // answer that comes later and the screen found at the
                                        // click may be gone by then.
                                        const auto ranks = GameUIRoots::Get<RankDetailPanelScreen>();
                                        if (!ranks) return;  // closed before the answer came
                                        // The entry is read now, while the screen still exists,
                                        // and handed over for the return. ChosenEntry gives a
                                        // level's id for COG, which is the form the menu expects
                                        // in MenuSonIndex.
                                        ComeBackTo<RankDetailPanelScreen>([entry = ranks->ChosenEntry()] {
                                          RankDetailPanelScreen::MenuSonIndex = entry;
                                        });
                                        GameUIRoots::Close<RankDetailPanelScreen>();
                                      },
                                      false);
                                SoundManager::PlayUISound(UISoundID::RankIconClickBtn);
                              }));
}

void RankDetailItem::InitGuild(const GuildRank& guild, Action<> onClick) {
  const auto& info = guild.guildInfo->guildInfo;
  BindRow(std::move(onClick));
  ShowPlace(spRank, lbRank, guild.Rank);
  GuildInfoPanel::GuildIconLoad(info.HeadInfo, spIcon);
  // In a guild's row the place of the value holds its activity, and the second label below names
  // the leader.
  lbTime->SetText(std::to_string(info.GuildActive));
  lbTime1->SetText(GetUIText("uiRankDetailPanel_lbGuildLeader") + Typed(info.UserName));
  lbCombat->SetText(GetUIText("uiRankDetailPanel_lbGuildCombat") + std::to_string(info.ZDL));
  lbName->SetText(GetUIText("uiRankDetailPanel_lbGuildName") + Typed(info.GuildName));
  // The click keeps its own copy of the record pointer, as the guild passed to this method is just
  // a reference that need not last until then.
  BindClick(spIcon, {this, [record = guild.guildInfo] {
                       GuildScreen::OpenOtherGuildInfo(record);
                       // The panel is hidden, not closed, so its list and the chosen row are still
                       // there behind the guild's page.
                       if (auto ranks = GameUIRoots::Get<RankDetailPanelScreen>()) Show(ranks->mPanelRoot, false);
                     }});
}

// ---- The player's own line

void MyRankDetailData::Fields(FieldList& f) {
  f("myselfName", myselfName)("myselfLevel", myselfLevel, Optional)("myselfCombat", myselfCombat);
  f("myselfUserTime", myselfUserTime)("myselfRankIndex", myselfRankIndex)("myselfLayer", myselfLayer, Optional);
  f("myselfRanklabel", myselfRanklabel, Optional)("myselfIcon", myselfIcon)("myselfRankIndexSp", myselfRankIndexSp);
  f("mySelfCamp", mySelfCamp, Optional)("myselfHeadframe", myselfHeadframe, Optional);
  f("myselfLvframe", myselfLvframe, Optional)("tipNoInGuild", tipNoInGuild, Optional);
}

void MyRankDetailData::Init(int32 place, const std::string& value, const std::optional<std::string>& layer) {
  // Name, level, power and pictures come from the player's own data; the ranking gives just place,
  // value and layer, so the line can be drawn for a player who isn't in the list.
  auto& role = AppGlobal::OwnRole();
  myselfName->SetText(Typed(role.name()));
  myselfLevel->SetText(NetDataMgr::GetLevelShow(role));
  myselfCombat->SetText(GetUIText("uiRank_lbCombat") + std::to_string(AppGlobal::OwnFightForce()));
  Show(myselfUserTime, !value.empty());
  myselfUserTime->SetText(value);
  Show(myselfLayer, layer.has_value());
  SetTxt(myselfLayer, layer.value_or(""));
  HeadIconInfo::SetSelfHeadshotIcon(myselfIcon);
  HeadIconInfo::SetSelfHeadframesIconWithLv(myselfHeadframe, myselfLvframe);
  // Needs the name's final width, so it follows the setting of the name above.
  ShowCamp(Store()->RoleBaseInfo->camp(), mySelfCamp, myselfName);
  ShowPlace(myselfRankIndexSp, myselfRankIndex, place);
}

void MyRankDetailData::InitGuild(int32 place) {
  auto guild = Store()->GuildNetInfo();
  Show(tipNoInGuild, !guild->BeInGuild());
  // Outside a guild these parts make way for the tip; inside one they are shown again, as the same
  // line is used for later draws.
  for (auto part : {myselfName, myselfCombat, myselfUserTime, myselfRanklabel}) Show(part, guild->BeInGuild());
  Show(myselfIcon, guild->BeInGuild());
  // Stands before the return, so that a player without a guild also sees a place, or the words for
  // having none.
  ShowPlace(myselfRankIndexSp, myselfRankIndex, place);
  if (!guild->BeInGuild()) return;
  SetTxt(myselfRanklabel, GetUIText("uiRankDetailPanel_lbGuildLeader") + Typed(guild->guildPresidentName));
  myselfName->SetText(GetUIText("uiRankDetailPanel_lbGuildName") + Typed(guild->guildName));
  myselfCombat->SetText(GetUIText("uiRankDetailPanel_lbGuildCombat") + std::to_string(guild->guildFightForce));
  myselfUserTime->SetText(std::to_string(guild->guildActice));
  GuildInfoPanel::GuildIconLoad(guild->guildIcon, myselfIcon);
}
