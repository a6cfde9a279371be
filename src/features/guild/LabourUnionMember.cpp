/*
 * Plays one figure in the hall, from arrival through walks and talks to its removal, and writes
 * the label over its head. Init and PatrolSetting come first, then Update picks a mode each frame:
 * while the record tells a place in the hall the figure follows it, otherwise it patrols between
 * two points and stops when the hero is near. A talk, or the two seconds of coming and going,
 * suspends both. The record is shared with the manager, whose changes to it show here without a
 * call. Most movement just sets looks_, and Update turns the body towards it.
 */
#include "features/guild/LabourUnionMember.h"

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Time.h"
#include "engine/ui/Label.h"
#include "features/friends/FriendNetInfo.h"
#include "features/guild/GuildData.h"
#include "features/guild/LabourUnionManager.h"
#include "features/guild/LabourUnionScreen.h"
#include "fx/scene/Distance.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "net/records/Guild.h"
#include "net/send/Guild.h"
#include "ui/SmallWords.h"

static constexpr const char *kIdle = "standby2_union", *kTalk = "standby1_union", *kWalk = "walk_union";
static constexpr const char* kPlayed = "stand_union";  // as heroes stand
static constexpr float kTurn = 360;                    // degrees/s

// ---- Over his head

void LabourUnionRoleInfo::Fields(FieldList& f) {
  f("lbDoThings", lbDoThings)("lbLevelName", lbLevelName)("hpbar", hpbar, Optional);
}
void LabourUnionRoleInfo::Start() { object->localScale = Vector3::one * 0.7f; }

void LabourUnionRoleInfo::SetInfo(const std::string& doThing, const std::string& level, const std::string& name) {
  lbDoThings->text = doThing;
  lbLevelName->text = "LV" + level + " " + name;
  Show(hpbar, false);
}

// ---- What he does

std::string LabourUnionMember::GetCategoryName(GuildGameState state) {
  using enum GuildGameState;
  // Stands for Offline and for any state the switch does not list.
  const char* key = "UIGuildMemberOffline";
  switch (state) {
    case CampReviewTask:
    case Campstaring:
    case CampStroll:
    case DrawTicketSoul:
    case TradeMarket:
    case None: key = "UIGuildMemberRelaxing"; break;
    case Rank:
    case Mainlevel:
    case MultiGame: key = "UIGuildMemberFighting"; break;
    case SharpenEquip:
    case SkillLinkScreen:
    case SoulScreen:
    case StorageScreen:
    case WorldMap: key = "UIGuildMemberPreparing"; break;
    default: break;
  }
  return GetUIText(key);
}

std::string LabourUnionMember::GetActionOrStateName(GuildGameState state) {
  using enum GuildGameState;
  static const Map<GuildGameState, const char*> keys = {{CampStroll, "UIGuildMemberStrolling"},
                                                        {Campstaring, "UIGuildMemberStrolling"},
                                                        {CampReviewTask, "UIGuildMemberReadTasks"},
                                                        {DrawTicketSoul, "UIGuildMemberDrawCard"},
                                                        {SoulScreen, "UIGuildMemberFosterSoulcore"},
                                                        {SkillLinkScreen, "UIGuildMemberAssembleSkills"},
                                                        {SharpenEquip, "UIGuildMemberStrengthenEquips"},
                                                        {TradeMarket, "UIGuildMemberShopping"},
                                                        {StorageScreen, "UIGuildMemberTidyEquips"},
                                                        {WorldMap, "UIGuildMemberWatchWorld"},
                                                        {Mainlevel, "UIGuildMemberInGames"},
                                                        {MultiGame, "UIGuildMemberInMultiPlayerGames"},
                                                        {Offline, "UIGuildMemberOffline"}};
  // States without a line of their own, such as Rank, fall back to the broader wording, here
  // UIGuildMemberFighting.
  auto* key = keys.Find(state);
  return key ? GetUIText(*key) : GetCategoryName(state);
}

void LabourUnionMember::SetMemberInfo() {
  auto& role = guildMemeberInfoAndFashion->RoleBaseInfo;
  const auto state = static_cast<GuildGameState>(role.CurState);
  InfoPanel->SetInfo(IsHere()          ? GetUIText("uiHallIsHere")
                     : isInterchanging ? GetActionOrStateName(state)
                                       : GetCategoryName(state),
                     NetDataMgr::GetLevelShow_2(role.Level, role.TopLv, "", "", ""), role.UserName);
}

// ---- He comes and goes

void LabourUnionMember::Fields(FieldList& f) {
  f("interchangeDist", interchangeDist, Optional)("showInfoDist", showInfoDist, Optional)("InfoPanel", InfoPanel);
  f("idleTime", idleTime, Optional)("walkSpeed", walkSpeed, Optional);
}

void LabourUnionMember::Init(Handle<LabourUnionScreen> screen, int32 posIndex,
                             Shared<GuildMemeberInfoAndFashion> entry) {
  Lus = screen;
  posIndexInUnion = posIndex;
  guildMemeberInfoAndFashion = entry;
  uid = entry->RoleBaseInfo.UID;
  TransformExtension::SetY(object, FloorHeight());
  SetJobPosion();
}

void LabourUnionMember::PatrolSetting(Vector2 a, Vector2 b) {
  patrolPosA = a;
  patrolPosB = b;
  // The share of the way walked per second. With walkSpeed 1, a way of 10 m gives 30 / 100 = 0.3,
  // or 3 m/s, and one of 20 m gives 0.075, or 1.5 m/s. The two points must differ, since their
  // distance is the divisor.
  walkRateEach = 30 * walkSpeed / (a - b).SqrLength();
}

void LabourUnionMember::Start() {
  lODForPeople = Get<LODForPeople>();
  animator = object->GetBelow<Animator>();
  Online();
}

void LabourUnionMember::Online() {
  // A member who is really in the hall appears where he stands, without the two seconds of
  // arrival. Setting looks_ as well keeps Update from turning him away again.
  if (auto place = ToldPlace()) {
    object->SetPosition({place->x, object->Position().y, place->y});
    object->SetRotation(looks_ = ToldTurn());
    return animator->Play(kPlayed);
  }
  isOnOffLine = true;
  if (auto hero = AppGlobal::m_MainPlayer) Face(hero->GetPos());
  object->SetRotation(looks_);
  animator->Play(kIdle);
  StartRoutine(FinishOnOffLine(false));
}

void LabourUnionMember::Offline() {
  // Set first, so that Update neither moves him nor offers a talk again while he leaves.
  isOnOffLine = true;
  ToState(kIdle);
  if (isInterchanging && Lus) Lus->ExitInterchange();
  if (Lus) Lus->HideInterchangeBtn(this);
  StartRoutine(FinishOnOffLine(true));
}

Routine LabourUnionMember::FinishOnOffLine(bool leaving) {
  AWAIT(Seconds(2));
  isOnOffLine = false;
  if (leaving) {
    object->SetActive(false);
    Destroy(object);
  } else {
    FaceTarget();
    animator->CrossFadeSeconds(kIdle, 0.2f, 0.5f);
  }
}

// ---- Frame by frame

void LabourUnionMember::Update() {
  const float dist = lODForPeople->dist;
  Show(InfoPanel, dist < showInfoDist);
  if (dist < showInfoDist) SetMemberInfo();
  if (isInterchanging || isOnOffLine) return;
  // Half a turn takes 0.5 s. During a talk, or while he comes or goes, this line is not reached.
  object->SetRotation(Quaternion::RotateTowards(object->Rotation(), looks_, kTurn * Time::deltaTime));
  if (const auto place = ToldPlace()) {
    const bool isNear = dist < interchangeDist, wasNear = std::exchange(isWaiting, isNear);
    if (Lus && isNear) Lus->ShowInterchangeBtn(this);  // another's offer may have ended
    if (Lus && wasNear && !isNear) Lus->HideInterchangeBtn(this);
    idleResTime = idleTime;  // if he leaves, his likeness stands at first
    return Follow(PlaceBesideOthers(*place));
  }
  if (std::exchange(isFollowing_, false)) ToState(kIdle);
  if (dist < interchangeDist && !isWaiting)
    Wait();
  else if (dist < interchangeDist && Lus)
    Lus->ShowInterchangeBtn(this);
  // The first frame out of reach goes to WalkOn, which clears isWaiting; the patrol goes on from
  // the next.
  if (dist > interchangeDist) isWaiting ? WalkOn() : FreeAction();
}

static constexpr const char* kHere = "hall ";  // then the way he looks, in degrees

std::string LabourUnionMember::Here(Vector3 forward) {
  return kHere + ToText(Quaternion::LookRotation(forward).EulerAngles().y);
}
// Undoes Here: "hall 90" becomes a turn of 90 degrees about the vertical. Call it only when
// ToldPlace gives a value, because substr throws if Content is shorter than the prefix.
Quaternion LabourUnionMember::ToldTurn() const {
  return Quaternion::Euler(
      0, Ex::ParseFloat(guildMemeberInfoAndFashion->RoleBaseInfo.Content.substr(std::string_view(kHere).size())), 0);
}

// Needs both the prefix and a position of three parts. "3,0.5,-7" gives {3, -7}: the height is
// dropped, as the floor decides it.
std::optional<Vector2> LabourUnionMember::ToldPlace() const {
  auto& role = guildMemeberInfoAndFashion->RoleBaseInfo;
  if (!role.Content.starts_with(kHere)) return std::nullopt;
  const auto parts = Split(role.Position, ',');
  if (parts.size() != 3) return std::nullopt;
  return Vector2{Ex::ParseFloat(parts[0]), Ex::ParseFloat(parts[2])};
}

// Who walk into each other stand in a row, by their ids. One's own hero stays where he is.
Vector2 LabourUnionMember::PlaceBesideOthers(Vector2 place) const {
  constexpr float kApart = 1;  // m
  std::map<uint64, Vector2> row;
  auto join = [&](uint64 id, Vector2 where) {
    if (Vector2::Distance(place, where) < kApart) row[id] = where;
  };
  if (auto hall = LabourUnionManager::Find())
    for (auto& other : hall->members)
      if (const auto told = other ? other->ToldPlace() : std::nullopt) join(other->uid, *told);
  row[uid] = place;
  auto hero = AppGlobal::m_MainPlayer;
  if (hero) join(Store()->roleId, {hero->GetPos().x, hero->GetPos().z});
  // The row starts from the hero if he is in it, else from the lowest id. With ids 5, 8 and 9 and
  // the hero as 8, 9 stands 1 m along +x from him and 5 stands 1 m the other way. Both distances
  // are counted from begin, so their difference may be negative. A figure alone keeps its place.
  const auto own = row.find(Store()->roleId), first = own == row.end() ? row.begin() : own;
  const auto steps = std::distance(row.begin(), row.find(uid)) - std::distance(row.begin(), first);
  return first->second + Vector2{kApart * static_cast<float>(steps), 0};
}

void LabourUnionMember::Follow(Vector2 place) {
  constexpr float kArrived = 0.2f, kFar = 8, kHall = 100, kPace = 3;  // m, m/s
  const Vector3 here = object->Position();
  const Vector2 from{here.x, here.z};
  const float way = (place - from).Length(), floor = FloorHeight();
  // Written as a negation so that a NaN distance is turned away too.
  if (!(way < kHall)) return;
  const bool walks = way > kArrived;
  if (std::exchange(isFollowing_, walks) != walks) ToState(walks ? kWalk : kPlayed);
  if (!walks) {
    looks_ = ToldTurn();
    return;
  }
  Face({place.x, 0, place.y});
  // Beyond 8 m he is put there at once. Nearer, the pace is twice the distance but at least 3 m/s:
  // at 4 m and 0.02 s a frame he goes 0.16 m, at 1 m 0.06 m. The min keeps him from overshooting.
  const float step = way > kFar ? way : std::min(way, std::max(kPace, way * 2) * Time::deltaTime);
  const Vector2 next = Vector2::Lerp(from, place, step / way);
  // FloorHeight answers with a huge number when it finds no floor; he then keeps his height.
  object->SetPosition({next.x, floor > kHall ? here.y : floor, next.y});
}

// Stands still and turns to the hero.
void LabourUnionMember::Wait() {
  isWaiting = true;
  ToState(kIdle);
  if (auto hero = AppGlobal::m_MainPlayer) Face(hero->GetPos());
  if (Lus) Lus->ShowInterchangeBtn(this);
}
void LabourUnionMember::WalkOn() {
  isWaiting = false;
  if (Lus) Lus->HideInterchangeBtn(this);
  // A pause that the hero interrupted goes on with the time it had left.
  ToState(idleResTime > 0 ? kIdle : kWalk);
  if (idleResTime <= 0) FaceTarget();
}

void LabourUnionMember::FreeAction() {
  if (idleResTime > 0) {
    idleResTime -= Time::deltaTime;
    if (idleResTime > 0) return;
    ToState(kWalk);
    return FaceTarget();
  }
  const Vector2 place = Vector2::Lerp(patrolPosA, patrolPosB, walkRate);
  object->SetPosition({place.x, FloorHeight(), place.y});
  if (walkRate >= 0 && walkRate <= 1) {
    walkRate += walkRateEach * Time::deltaTime * static_cast<float>(direction);
    return;
  }
  // Brought back inside the range, for instance from 1.02 to 0.999. Left outside, it would turn
  // him round again on the first step after the pause.
  walkRate = walkRate > 1 ? 0.999f : 0.001f;
  direction = -direction;
  idleResTime = idleTime;
  ToState(kIdle);
}

void LabourUnionMember::Face(Vector3 point) {
  const Vector3 way = point - object->Position();
  // A point straight above, below or at the figure gives no direction, so the old one stays.
  if (way.x != 0 || way.z != 0) looks_ = Quaternion::LookRotation({way.x, 0, way.z});
}
void LabourUnionMember::FaceTarget() {
  const Vector2 target = direction > 0 ? patrolPosB : patrolPosA;
  Face({target.x, 0, target.y});
}
void LabourUnionMember::ToState(const char* state) { animator->CrossFade(state, 0.2f, 0.5f); }

float LabourUnionMember::FloorHeight() const {
  // Starts 3 m up, so that a figure a little below the floor still finds it.
  const Ray down{object->Position() + Vector3::up * 3, -object->Up()};
  auto floor = Physics::Raycast(down, Physics::kUnlimited, Layers::Mask(Layers::Find("Floor")));
  return floor ? floor->point.y : 9999999;
}

// ---- Talks

void LabourUnionMember::DoCommunicate(bool talk) {
  isInterchanging = talk;
  // Makes Follow start the walk animation afresh after the talk, rather than take it as still
  // playing.
  isFollowing_ = false;
  if (talk) object->SetRotation(looks_);  // the camera stands before him
  talk ? openInterchangeScreen(object) : closeInterchangeScreen();
  ToState(talk ? kTalk : kIdle);
}

void LabourUnionMember::SetJobPosion() {
  auto member = Store()->GuildNetInfo()->GetFromGuildMemberInfoList(uid);
  jobPosition = member ? member->position : GuildPosition::None;
}
bool LabourUnionMember::GetFriendship() const { return Store()->FriendInfo()->IsInFriendDic(uid); }

// ---- The camera stays

static void LetCameraFollow(const Collider& other, bool on) {
  // The figures' bodies are untagged in TakeBody, so they do not stop the camera when they pass
  // through.
  auto hall = other.object->tag == "hero" ? LabourUnionManager::Find() : nullptr;
  if (hall) Show(hall->XoqFixedFollowCamera(), on);
}
void LabourUnionStopCameraMove::OnTriggerEnter(Handle<Collider> other) { LetCameraFollow(*other, false); }
void LabourUnionStopCameraMove::OnTriggerExit(Handle<Collider> other) { LetCameraFollow(*other, true); }
