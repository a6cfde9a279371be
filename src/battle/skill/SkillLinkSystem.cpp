/*
 * Plays chains of skills in order, one skill for each successful trigger, and cools a chain down
 * once its last skill has begun. Init turns skill leaves into skills and starts a timer, whose
 * Tick passes the time on to the chains in SLData. A status leads through GroupOf to a link group,
 * the group to its chain, and CurIndex to the skill whose turn it is, which a soul core of the own
 * hero may replace. TriggerSkill moves a chain on; PreTriggerSkill and IsReady read the same
 * progress and leave it as it is. Init has to come first, since it sets the fighter whom they ask.
 */
#include "battle/skill/SkillLinkSystem.h"

#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entries/EntryControl.h"
#include "battle/skill/EnduranceTimer.h"
#include "battle/unit/UnitBaseInfo.h"
#include "battle/unit/UnitTypes.h"
#include "data/DataManager.h"
#include "data/data_skill_hun.pb.h"
#include "data/data_skill_link.pb.h"
#include "data/data_skill_link_group.pb.h"
#include "data/data_skill_tree.pb.h"
#include "data/data_skill_upgrade.pb.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "net/NetDataMgr.h"
#include "net/records/SoulCores.h"
#include "ui/GameUIRoots.h"
#include "ui/fight/FightUICommonPanel.h"

// ---- A chain's cool-down

void SkillLinkInfo::Ticker(float deltaTime, Handle<EntityPlayerMain> hero) {
  // While BeInSpcCD is set, the cool-down stands still: the time that goes by isn't made up for
  // later.
  if (!BInCD || BeInSpcCD) return;
  if (hero && hero->AllowDoubelHit) {
    auto panel = hero == AppGlobal::m_MainPlayer ? GameUIRoots::Get<FightUICommonPanel>() : nullptr;
    if (panel) panel->ResetSkillLinkCD();
    return;
  }
  // The last step reports twice: 0 s left while the chain still cools, then zeros once passed_ is
  // back at 0.
  SetPassed(passed_ + deltaTime);
  if (passed_ < CurCD) return;
  // BInCD has to fall first, or SetPassed(0) would report the whole cool-down as still to come.
  BInCD = false;
  SetPassed(0);
}

// Reports what is left, rounded up to hundredths, and its share: after 1 s of 4 the handler gets 3
// and 0.75. IsCooling asks for a CurCD above 0, so the division never meets a zero.
void SkillLinkInfo::SetPassed(float seconds) {
  if (seconds == passed_) return;
  passed_ = seconds;
  if (!onCD_) return;
  if (IsCooling())
    onCD_(CurLinkGroup, std::ceil(std::max(0.0f, CurCD - passed_) * 100) / 100, std::max(0.0f, 1 - passed_ / CurCD));
  if (passed_ == 0) onCD_(CurLinkGroup, 0, 0);
}

// ---- All chains of a fighter

static int32 counter = 0;

// Timers are removed by name, so each system needs one of its own, or one fighter's Clear would
// stop another's cool-downs.
SkillLinkSystem::SkillLinkSystem() : timer_("CDTimer" + std::to_string(counter++)) {}
SkillLinkSystem::~SkillLinkSystem() { Clear(); }

void SkillLinkSystem::Init(int32 uid, const SkillLinks& skillLinkDic, int32 jobSkillType, Handle<EntityBase> entity,
                           const Map<int32, float>& linkCd, Action<int32, float, float> onCD) {
  uid_ = uid;
  jobSkillType_ = jobSkillType;
  entity_ = entity;
  skillLinkCD_ = linkCd;
  onCD_ = std::move(onCD);
  // An empty dictionary keeps the chains of an earlier Init. Leaves without a row are left out, so
  // positions can have gaps and a chain can end up empty.
  if (!skillLinkDic.empty()) {
    LinkSkillLst.clear();
    for (auto& [link, leaves] : skillLinkDic) {
      auto& chain = LinkSkillLst[link];
      for (auto& [position, leaf] : leaves)
        if (auto row = DataManager::Instance()->GetSkillLeafById(leaf, uid, jobSkillType))
          chain[position] = row->skill_id();
    }
  }
  // Progress starts anew, and the old timer goes before another of the same name begins.
  SLData.clear();
  Clear();
  EnduranceTimer::Instance()->StartTimer(0, 0, std::numeric_limits<int32>::max(), On<&SkillLinkSystem::Tick>(this),
                                         nullptr, true, timer_);
}

// The timer calls Tick on this object, so it has to be gone before the object is. SLData keeps its
// cool-downs, which merely stand still.
void SkillLinkSystem::Clear() {
  if (EnduranceTimer::Exists()) EnduranceTimer::Instance()->RemoveTimer(timer_);
}

Handle<EntityPlayerMain> SkillLinkSystem::Hero() const { return entity_.As<EntityPlayerMain>(); }

void SkillLinkSystem::Tick(float deltaTime) {
  for (auto& [group, link] : SLData) link.Ticker(deltaTime, Hero());
}

// A cool-down that runs keeps its CurCD. The new base counts when TriggerSkill next works one out:
// as a chain is first begun or reaches its last skill.
void SkillLinkSystem::UpdateSkillLinkCd(int32 linkId, float cd) {
  if (auto* base = skillLinkCD_.Find(linkId)) *base = cd;
}

// With isThound, deltaTime is a share of the whole: 0.25 of a 4 s cool-down takes off 1 s. It goes
// through Ticker, so a cool-down that is held doesn't move.
void SkillLinkSystem::UpdateSkillLinkCdTimer(int32 linkId, float deltaTime, bool isThound) {
  if (auto* link = SLData.Find(linkId - 1)) link->Ticker(isThound ? deltaTime * link->CurCD : deltaTime, Hero());
}

// The share comes off before the fixed part: 4000 ms less 0.25 and less 500 gives 2500, unless the
// minimum is higher. A link without a base gets the usual time, which affixes don't shorten.
float SkillLinkSystem::getLinkCD(int32 linkId) const {
  constexpr float kUsual = 4000;
  auto* base = skillLinkCD_.Find(linkId);
  if (!base) return kUsual;
  auto affixes = entity_->GetUnitInfo()->EntryControl();
  const EntryAdd less = affixes->GetSkillCDLess(linkId);
  return std::max(affixes->GetSkillCdMin(linkId), *base * (1 - less.percentAdd) - static_cast<float>(less.fixAdd));
}

// ---- Their skills

SkillLinkSystem::Chain SkillLinkSystem::GetLinkSkillLst(int32 groupId) const {
  if (FightUICommonPanel::EnableTestSkillLink) return GetLinkSkillLstTest(groupId);
  Chain chain;
  // Without the check, group -1 would be looked up as link 0.
  if (auto* skills = groupId < 0 ? nullptr : LinkSkillLst.Find(groupId + 1))
    for (auto& [position, skill] : *skills) chain.emplace_back(position, skill);
  return chain;
}

SkillLinkSystem::Chain SkillLinkSystem::GetLinkSkillLstTest(int32 groupId) const {
  Chain chain;
  for (auto& row : DataManager::Instance()->GetSkillLinkGroup(uid_, jobSkillType_, groupId))
    chain.emplace_back(static_cast<int32>(chain.size()), row->skillid());
  return chain;
}

// Only the main core of a place changes its skill, as the pages show it: those beside it may have come first.
Ptr<Data::SkillHun> SkillLinkSystem::GetSkillSwitch(int32 linkId, int32 posId, int32 skillid) {
  auto store = Store();
  auto place = store->GetSoulCoreSkilllinkItemVoByPos(linkId, posId, 0);
  auto core = place ? store->SoulCoreBagitems().Or(place->id) : nullptr;
  if (!core) return nullptr;
  auto row = DataManager::Instance()->GetSkillHunByOldSkillId(core->sInfo->DataId, store->OnlyJobId(), skillid);
  return row && core->sInfo->StarLv >= row->unlock() ? row : nullptr;
}

int32 SkillLinkSystem::GroupOf(int32 statusId) const {
  auto row = DataManager::Instance()->GetSkillLink(uid_, jobSkillType_, statusId);
  return row ? row->linkgroup() : -1;
}

// By soul cores, which are those of the own hero. What others have inlaid isn't known.
int32 SkillLinkSystem::Switched(int32 group, const std::pair<int32, int32>& entry) const {
  const bool isOwn = Hero() && Hero() == AppGlobal::m_MainPlayer;
  auto other = isOwn ? GetSkillSwitch(group + 1, entry.first, entry.second) : nullptr;
  return other ? other->switch_skill_id() : entry.second;
}

// Which skill of a chain comes now, and which after it.
static size_t Present(const SkillLinkInfo* link) {
  // CurIndex counts from 1, so a chain that hasn't begun, 0 and 1 all mean the first skill.
  return link && link->CurIndex > 1 ? static_cast<size_t>(link->CurIndex) - 1 : 0;
}
// The last is followed by the first: of three skills 0, 1, 2, then 0 again. A single skill is
// followed by itself.
static size_t Next(size_t present, size_t length) { return present + 1 < length ? present + 1 : 0; }

static bool IsCooling(const SkillLinkInfo* link) { return link && link->IsCooling(); }

bool SkillLinkSystem::IsReady(int32 statusId) const {
  const int32 group = GroupOf(statusId);
  // Another member's player has waited on his own machine.
  return !GetLinkSkillLst(group).empty() && (entity_->IsMirror() || !IsCooling(SLData.Find(group)));
}

// Moves nothing on, but answers a chain that cools down with a sound. That refusal names the
// group, whereas a status without a chain gives -1.
TriggeredSkill SkillLinkSystem::PreTriggerSkill(int32 statusId) const {
  const int32 group = GroupOf(statusId);
  const Chain chain = GetLinkSkillLst(group);
  if (chain.empty()) return {};
  auto* link = SLData.Find(group);
  if (IsCooling(link)) {
    SoundManager::PlayUISound(UISoundID::SkillLinkCd);
    return {.linkGroup = group};
  }
  // The chain may have become shorter since CurIndex was set, as when the test chains are switched
  // on. The clamp relies on the check above: size() - 1 of an empty chain would wrap round.
  const size_t present = std::min(Present(link), chain.size() - 1), next = Next(present, chain.size());
  return {.isAllowed = true,
          .linkGroup = group,
          .skill = Switched(group, chain[present]),
          .pos = chain[present].first,
          .nextSkill = Switched(group, chain[next]),
          .nextPos = chain[next].first};
}

// For a chain of three, CurIndex goes from 0 to 2, to 3 and back to 1, and that third trigger
// starts the cool-down.
TriggeredSkill SkillLinkSystem::TriggerSkill(int32 statusId) {
  const int32 group = GroupOf(statusId);
  const Chain chain = GetLinkSkillLst(group);
  if (chain.empty()) {
    Console::Error("Status " + std::to_string(statusId) + " has no chain of skills");
    return {};
  }
  if (!entity_->IsMirror() && IsCooling(SLData.Find(group))) return {.linkGroup = group};

  auto affixes = entity_->GetUnitInfo()->EntryControl();
  const bool isFirst = !SLData.contains(group);
  SkillLinkInfo& link = SLData[group];
  if (isFirst) {
    link.CurLinkGroup = group;
    link.BindCDHandler(onCD_);
    link.CurCD = getLinkCD(group + 1) / 1000;
  }
  const size_t present = std::min(Present(&link), chain.size() - 1), next = Next(present, chain.size());
  const int32 skill = Switched(group, chain[present]);
  // Looked up before CurIndex moves, so that after a failure the chain still stands at the same
  // skill.
  auto row = DataManager::Instance()->GetSkillUpgrade(skill, -1);
  if (!row) {
    Console::Error("A chain of skills names an unknown one: " + std::to_string(skill));
    return {};
  }
  const bool isLast = next == 0;
  // OnSkillCd comes before getLinkCD, so whatever it changes in the reductions already counts for
  // this cool-down.
  if (isLast) {
    affixes->OnSkillCd();
    SLData[group].CurCD = getLinkCD(group + 1) / 1000;
  }
  SkillLinkInfo& now = SLData[group];  // affixes may have begun another
  now.CurIndex = static_cast<int32>(next) + 1;
  now.BInCD = isLast;
  // A chain that ends with a Force skill starts its cool-down held; Ticker counts nothing until
  // the flag is cleared.
  now.BeInSpcCD = isLast && row->skill_type() == static_cast<int32>(UnitSkillType::Force);
  affixes->OnUseSoulcoreInlaySkill(group + 1, chain[present].first);
  affixes->OnEnityUseSkill();
  return {.isAllowed = true,
          .linkGroup = group,
          .skill = skill,
          .pos = chain[present].first,
          .nextSkill = Switched(group, chain[next]),
          .nextPos = chain[next].first};
}
