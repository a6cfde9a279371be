/*
 * Runs a visit to the guild's hall: gathers the roles to show, lets them in one at a time, applies
 * state news to them, and moves camera and light for a talk or a fight at the table. Request lists
 * a role in pending_ and asks for its profile; the reply puts it in waitingQueue; Update takes it
 * from there and has GenerateMemberEntity build a figure on a free place. pending_ holds a role
 * from the request until it is let go, which is how duplicates are kept out. LetGo undoes an
 * entry, giving up list, place and figure together.
 */
#include "features/guild/LabourUnionManager.h"

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "app/GameWorld.h"
#include "app/loading/LoadingPanel.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "com/com_role.pb.h"
#include "core/TimerBehaviour.h"
#include "core/UIMsg.h"
#include "core/common/SceneSearch.h"
#include "cs/cs_login.pb.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "engine/animation/Animator.h"
#include "engine/physics/CharacterController.h"
#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "engine/render/PostProcessing.h"
#include "engine/render/SceneEffects.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Random.h"
#include "engine/scene/Time.h"
#include "features/friends/FriendNetInfo.h"
#include "features/guild/GuildData.h"
#include "features/guild/LabourUnionMember.h"
#include "features/guild/LabourUnionScreen.h"
#include "features/skills/fashion/FashionControl.h"
#include "features/skills/fashion/FashionInfoManager.h"
#include "features/skills/fashion/LoadFashionInfo.h"
#include "fx/avatar/HeldWeapons.h"
#include "fx/materials/DissolveCtrl.h"
#include "net/NetDataMgr.h"
#include "net/records/Guild.h"
#include "net/send/Activities.h"
#include "net/send/Guild.h"
#include "net/send/Roles.h"
#include "player/input/CustomInputManager.h"
#include "ui/CreatPlayerExtraData.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

using Bus = MessageDispatcher<UIMsg>;

// Checked in Expect alone. Members from the online list are requested whatever their number, and
// after that the free places decide who gets a figure.
static constexpr size_t kCrowd = 15;

Handle<LabourUnionManager> LabourUnionManager::Find() {
  auto hall = CommonUtil::Find("LabourUnionManager");
  return hall ? hall->Get<LabourUnionManager>() : nullptr;
}

void LabourUnionManager::Fields(FieldList& f) {
  f("memberInitPosXZ", memberInitPosXZ, Optional)("memberTargettPosXZ", memberTargettPosXZ, Optional);
  f("memberParent", memberParent, Optional)("memberTemplate", memberTemplate, Optional);
  f("UICamera", UICamera, Optional)("cameraYOffset", cameraYOffset, Optional)("cameraDist", cameraDist, Optional);
  f("Profile", Profile, Optional)("BloomIntensity", BloomIntensity, Optional);
  f("BloomThreshold", BloomThreshold, Optional)("mLight", mLight, Optional)("lightYOffset", lightYOffset, Optional);
  f("TableAndChairs", TableAndChairs, Optional)("UnionCenterForFocus", UnionCenterForFocus, Optional);
  f("CandlesParent", CandlesParent, Optional)("CandlesEffParent", CandlesEffParent, Optional);
  f("labourUnionSoulcore", labourUnionSoulcore, Optional)("cameraSeeSoulcorePos1", cameraSeeSoulcorePos1, Optional);
  f("cameraSeeSoulcorePos2", cameraSeeSoulcorePos2, Optional)("FocusSoulcorePos", FocusSoulcorePos, Optional);
}

Handle<LabourUnionScreen> LabourUnionManager::Lus() {
  if (!lus) lus = GameUIRoots::Get<LabourUnionScreen>();
  return lus;
}
Handle<SceneObject> LabourUnionManager::XoqFixedFollowCamera() {
  if (!followCamera_) followCamera_ = CommonUtil::Find("LevelManager/New XoqFixedFollowCamera");
  return followCamera_;
}

// ---- A visit

void LabourUnionManager::OnEnable() {
  GameUIRoots::Open<LabourUnionScreen>();
  StartRoutine(CloseOtherScreen());
}
void LabourUnionManager::OnDisable() {
  Listen(false);
  CClientSendMessage::SendMemberCurrentStateReq(GuildGameState::CampStroll, "", "");
  CustomInputManager::RemoveForceShowMainCityMouseList("labour");  // he may have left from beside the soul core
  GameUIRoots::Close<LabourUnionScreen>();
}

Routine LabourUnionManager::CloseOtherScreen() {
  while (GameUIRoots::Get<LoadingPanel>()) AWAIT(NextFrame());
  GameUIRoots::ClearAllScreenExceptLabourUnionScreen();
  if (!isVisitor && !Store()->GuildNetInfo()->BeInGuild()) GameAppStateManager::GoToCity();  // dismissed on his way
}

// One list serves both directions, so what is added is also removed. Removal passes a newly made
// delegate and so relies on delegates of the same method and object being equal.
void LabourUnionManager::Listen(bool on) {
  auto set = [&](UIMsg event, Action<Msg> handler) {
    on ? Bus::AddListener(event, handler) : Bus::RemoveListener(event, handler);
  };
  set(UIMsg::Guild_RefreshMemberStatus, On<&LabourUnionManager::HandleChangeMemberState>(this));
  set(UIMsg::Guild_Member_Reduce, On<&LabourUnionManager::HandleMemberLeft>(this));
  set(UIMsg::Guild_Exit, On<&LabourUnionManager::GoHome>(this));
}

void LabourUnionManager::Start() {
  // Without starting places nothing is set up: canSummon stays false, so Update lets nobody in,
  // and no listener or routine starts.
  if (memberInitPosXZ.empty()) return;
  memberPosOccupy.assign(memberInitPosXZ.size(), false);
  canSummon = true;
  SetUpCameras();
  Listen(true);
  StartRoutine(WaitLabourUnionScreenInit());
  StartRoutine(WaitShadowProjector());
  StartRoutine(TellPlace());
}

// Members who are here see each other where they are.
Routine LabourUnionManager::TellPlace() {
  constexpr float kInterval = 0.5f, kStep = 0.3f, kTurn = 15;  // s, m, degrees
  constexpr int32 kStill = 6;                                  // intervals until he says it again
  Vector3 place, forward;
  for (int32 count = 0;; count++) {
    AWAIT(Seconds(kInterval));
    auto hero = AppGlobal::m_MainPlayer;
    if (!hero) continue;
    // Compared with what was last sent, not with the last interval, so slow steps add up: at 0.1 m
    // an interval the third one reaches 0.3 m and is sent. A hero who stands still is sent when
    // count is a multiple of kStill, every 3 s.
    const bool isStill =
        Vector3::Distance(place, hero->GetPos()) < kStep && Vector3::Angle(forward, hero->GetForward()) < kTurn;
    if (isStill && count % kStill) continue;
    place = hero->GetPos();
    forward = hero->GetForward();
    CClientSendMessage::SendMemberCurrentStateReq(GuildGameState::CampStroll, "", LabourUnionMember::Here(forward));
  }
}

void LabourUnionManager::SetUpCameras() {
  mCamera = AppGlobal::MCamera();
  // This layer is taken from the main camera and given to UICamera alone. With a greater depth and
  // no clearing, UICamera draws over the finished scene, and the shared field of view keeps both
  // pictures in line.
  const int32 above = Layers::Mask(Layers::Find("UI3DObject"));
  if (UICamera) UICamera->object->tag = "Untagged";
  if (mCamera) mCamera->cullingMask &= ~above;
  if (UICamera && mCamera) {
    UICamera->cullingMask = above;
    UICamera->clearFlags = Camera::ClearFlags::Nothing;
    UICamera->depth = mCamera->depth + 1;
    UICamera->fieldOfView = mCamera->fieldOfView;
  }
  if (mLight) {
    lightPosition = mLight->object->Position();
    lightRotation = mLight->object->Rotation();
  }
  auto picture = Picture();
  if (!picture) return;
  auto set = [](auto& effect, bool on) {
    if (!effect) return;
    effect->enabled.Override(on);
    effect->active = on;
  };
  set(picture->colorGrading, true);
  set(picture->bloom, true);
  set(picture->vignette, true);
  set(picture->depthOfField, false);
  if (!picture->bloom) return;
  oriBloomIntensity = picture->bloom->intensity.value;
  oriBloomThreshold = picture->bloom->threshold.value;
}

// Points into the profile, not to a copy, so what SetUpCameras and SetBloom write through it
// changes the profile itself.
PostProcessSettings* LabourUnionManager::Picture() const {
  return Profile && Profile->profile ? &Profile->profile->settings : nullptr;
}
void LabourUnionManager::SetBloom(float intensity, float threshold) {
  auto picture = Picture();
  if (!picture || !picture->bloom) return;
  picture->bloom->intensity.Override(intensity);
  picture->bloom->threshold.Override(threshold);
}
void LabourUnionManager::OpenCloseUICamera(bool open) { Show(UICamera, open); }

// The list is asked for once the screen exists, since each figure is handed that screen in Init.
Routine LabourUnionManager::WaitLabourUnionScreenInit() {
  while (!Lus()) AWAIT(NextFrame());
  CClientSendMessage::SendGetOnlineMemberListReq(Store()->GuildNetInfo()->guildId,
                                                 On<&LabourUnionManager::HandleShowMemberList>(this));
  StartRoutine(WaitToGenerateRobots());
  if (labourUnionSoulcore) labourUnionSoulcore->ShowSoulcore(false);
  CClientSendMessage::SendGuildGraceInfoReq();
}

Routine LabourUnionManager::WaitShadowProjector() {
  while (!CommonUtil::Find("ShadowProjector(Clone)")) AWAIT(Seconds(1));
  if (auto projector = CommonUtil::Find("ShadowProjector(Clone)")->Get<ShadowProjector>())
    projector->nearClipPlane = 1.6f;
}

// ---- Who comes: each once his role is known

void LabourUnionManager::Request(Entry entry) {
  // Listed before the profile is asked for, so that further news of the role during the wait finds
  // it expected. The reply's content is not used here: it moves the entry to waitingQueue, and
  // GenerateMemberEntity looks the profile up in the store.
  pending_.push_back(entry);
  auto come = [this, entry](const Shared<Proto::CS::OtherRoleInfoRes>&) { waitingQueue.push_back(entry); };
  CClientSendMessage::SendGetOtherRoleInfoReq(entry->RoleBaseInfo.UID, false, {this, come}, false);
}

bool LabourUnionManager::IsExpected(uint64 role) const {
  return std::ranges::any_of(pending_, [=](auto& entry) { return entry->RoleBaseInfo.UID == role; });
}

// News of who comes may have been quicker.
void LabourUnionManager::HandleShowMemberList(const Shared<ResGuildOnlineMemberList>& list) {
  for (auto& member : list->GuildOnlineMembers)
    if (member && !IsExpected(member->RoleBaseInfo.UID)) Request(member);
}

// Members who are away, then those whom the role has asked for friendship.
Routine LabourUnionManager::WaitToGenerateRobots() {
  // The online list is asked for just before this wait. Once its members are in pending_, those
  // added below fill what is left of kCrowd.
  AWAIT(Seconds(5.1f));
  auto store = Store();
  if (DataManager::Instance()->IsFunctionOpen(FunctionType::GuildSystem))
    for (auto& member : store->GuildNetInfo()->GuildMemberInfoList)
      if (!member->isOnline) Expect(*member, GuildGameState::Offline);
  for (auto& asked : store->FriendInfo()->FriendAddList) {
    // Drawn for every asker, but kept just for one who is online; the rest enter as Offline.
    // Copying an asker into a guild record lets Expect treat him like a member.
    const auto state = static_cast<GuildGameState>(Random::Range(1, 14));
    NewGuildMemberInfo stranger;
    stranger.roleId = asked->roleId;
    stranger.camp = asked->camp;
    stranger.roleName = asked->name;
    stranger.roleLevel = asked->level;
    stranger.TopLevel = asked->topLevel;
    Expect(stranger, asked->isOnline ? state : GuildGameState::Offline);
  }
}

void LabourUnionManager::Expect(const NewGuildMemberInfo& who, GuildGameState state) {
  // Whoever is turned down here is not kept for later. With 11 in pending_, four more are taken
  // and the fifth is dropped. An accepted entry gets no Content, so its figure patrols until news
  // gives it a place in the hall.
  if (pending_.size() >= kCrowd || IsExpected(who.roleId) || who.roleId == Store()->roleId) return;
  auto entry = MakeShared<GuildMemeberInfoAndFashion>();
  entry->RoleBaseInfo.UID = who.roleId;
  entry->RoleBaseInfo.Camp = who.camp;
  entry->RoleBaseInfo.UserName = who.roleName;
  entry->RoleBaseInfo.Level = who.roleLevel;
  entry->RoleBaseInfo.TopLv = who.TopLevel;
  entry->RoleBaseInfo.CurState = static_cast<int32>(state);
  Request(entry);
}

// Lets the members in one after the other, so that no frame has to dress two.
void LabourUnionManager::Update() {
  if (!canSummon) return;
  if (summonInterval >= 0) {
    summonInterval -= Time::deltaTime;
    return;
  }
  // Set even when nobody waits. At 0.04 s a frame it runs 0.1, 0.06, 0.02, -0.02, and the fourth
  // frame after this one may let the next in.
  summonInterval = 0.1f;
  if (waitingQueue.empty()) return;
  auto entry = waitingQueue.front();
  waitingQueue.pop_front();
  GenerateMemberEntity(entry);
}

// The member's own hero, in his clothes, in place of the body that walks through the hall for him.
static void TakeBody(Handle<SceneObject> place, const Proto::CS::OtherRoleInfoRes& profile) {
  const int32 job = profile.roleinfo().role_job(), style = profile.roleinfo().skill_type();
  auto fashion = FashionInfoManager::GetLoadFashionInfo(profile, job, style);
  auto take = [=](Shared<ResLoadParams>, Handle<Object> loaded) {
    auto hero = loaded.As<SceneObject>();
    if (!hero) return;
    if (!place) return Destroy(hero);  // he has left meanwhile
    // The old body has to go before the new one is attached, or the new one would be destroyed
    // with it.
    TransformExtension::DestroyAllChild(place);
    hero->SetParent(place);
    hero->ResetLocalPose();
    hero->tag = "Untagged";
    if (auto mover = hero->Get<CharacterController>()) mover->SetEnabled(false);
    if (auto animator = hero->Get<Animator>()) animator->SetEnabled(false);  // the place has one for the hall
    // Weapons and clothes can be ready later than the body, so the layer is set over the whole
    // hero after each of them. Otherwise late parts could stay on a layer of their own.
    auto show = [hero, layer = place->layer] { TransformExtension::ChangeLayer(hero, layer, true); };
    HoldWeapons(hero, job, style, 1, fashion, [show](Handle<SceneObject>) { show(); });
    if (auto dress = hero->Get<FashionControl>())
      dress->WhenDressed(show);
    else
      show();
  };
  AppGlobal::ActiveGameWrold->Make<EntityPlayerMain>()->GetAvatarObject(ResLoadDelegate(take), job, style,
                                                                        CreatPlayerExtraData(), fashion);
}

// Before he came in he may have changed his clothes, or grown.
void LabourUnionManager::DressAnew(Handle<LabourUnionMember> member) {
  auto dress = [member](const Shared<Proto::CS::OtherRoleInfoRes>& profile) {
    if (!member) return;
    auto& role = member->guildMemeberInfoAndFashion->RoleBaseInfo;
    role.Level = profile->roleinfo().level();
    role.TopLv = profile->roleinfo().top_level();
    TakeBody(member->object->GetBelow<Animator>(true)->object, *profile);
  };
  CClientSendMessage::SendGetOtherRoleInfoReq(member->uid, false, {this, dress}, false);
}

// Searches onward from the place taken last, and tries each place once. With four places, 0 and 1
// taken and then 0 freed, memberIndex is 1, so the next to come gets 2 rather than 0. When all are
// occupied the index is back where it began.
int32 LabourUnionManager::TakePlace() {
  const auto count = static_cast<int32>(memberPosOccupy.size());
  for (int32 i = 0; i < count; i++, memberIndex = (memberIndex + 1) % count)
    if (!memberPosOccupy[static_cast<size_t>(memberIndex)]) {
      memberPosOccupy[static_cast<size_t>(memberIndex)] = true;
      return memberIndex;
    }
  return -1;
}

void LabourUnionManager::GenerateMemberEntity(Entry entry) {
  const int32 place = TakePlace();
  if (place < 0) return;
  auto& base = entry->RoleBaseInfo;
  auto figure = memberTemplate->Copy(memberParent);
  figure->name = "Member" + std::to_string(base.UID);
  auto mover = figure->GetBelow<Animator>(true);
  if (auto profile = Store()->GetOtherRoleInfo(base.UID)) TakeBody(mover->object, *profile);
  const Vector2 from = memberInitPosXZ[static_cast<size_t>(place)];
  constexpr float kAbove = 12;  // from there he comes down to the floor
  figure->SetPosition({from.x, kAbove, from.y});
  figure->SetActive(true);
  auto member = figure->Get<LabourUnionMember>();
  // Has to come before the member's Start, because Online reads the entry there. It also needs the
  // position set above, since Init looks for the floor beneath the figure.
  member->Init(Lus(), place, entry);
  // The targets are paired with the starting places by index. There must be at least as many of
  // them, or at() throws std::out_of_range.
  member->PatrolSetting(from, memberTargettPosXZ.at(static_cast<size_t>(place)));
  member->closeInterchangeScreen = On<&LabourUnionManager::ResetCameraLightPost>(this);
  member->openInterchangeScreen = On<&LabourUnionManager::SetCameraLightPost>(this);
  members.push_back(member);
}

// ---- What they do, and how they go

void LabourUnionManager::HandleChangeMemberState(Msg message) {
  auto change = message.data.Or(Shared<GuildMemeberCurState>());
  if (!change) return;
  auto take = [&](GuildMemeberListItem& role) {
    if (role.UID != change->UID) return false;
    role.CurState = change->CurState;
    role.Content = change->Content;
    role.Position = change->Position;
    return true;
  };
  for (auto& entry : waitingQueue)
    if (take(entry->RoleBaseInfo)) return;
  for (auto& member : members) {
    // Asked before and after take, which overwrites the record. Coming into the hall asks for his
    // clothes anew, and either change refreshes the friend buttons.
    const bool wasHere = member->IsHere();
    if (!take(member->guildMemeberInfoAndFashion->RoleBaseInfo)) continue;
    if (!wasHere && member->IsHere()) DressAnew(member);
    if (change->CurState == static_cast<int32>(GuildGameState::Offline))
      StartRoutine(DeleyLetMemberOffline(member, 10));
    if (wasHere != member->IsHere() && Lus()) Lus()->ShowFriendButtons();
    return;
  }
  auto comes = Store()->GuildNetInfo()->GetFromGuildMemberInfoList(change->UID);
  if (comes && change->CurState != static_cast<int32>(GuildGameState::Offline))
    Expect(*comes, static_cast<GuildGameState>(change->CurState));
}

void LabourUnionManager::HandleMemberLeft(Msg message) {
  const uint64 role = message.data.Or<uint64>(0);
  std::erase_if(waitingQueue, [&](auto& entry) { return entry->RoleBaseInfo.UID == role; });
  std::erase_if(pending_, [&](auto& entry) { return entry->RoleBaseInfo.UID == role; });
  // Loops over a copy, because LetGo erases from members and would invalidate the iterators.
  for (auto& member : std::vector(members))
    if (member->uid == role) LetGo(member);
}

// The hall is for members.
void LabourUnionManager::GoHome(Msg) { GameAppStateManager::GoToCity(); }

Routine LabourUnionManager::DeleyLetMemberOffline(Handle<LabourUnionMember> member, float delay) {
  AWAIT(Seconds(delay));
  const auto offline = static_cast<int32>(GuildGameState::Offline);
  // The state is asked again after the delay. A member who goes offline and is back after 6 s is
  // no longer Offline when the 10 s are up, and stays.
  if (member && member->guildMemeberInfoAndFashion->RoleBaseInfo.CurState == offline) LetGo(member);
}

// Takes the handle by value, since ClearAllMembers passes members.back(), which the erase removes.
// The first line makes a second call do nothing. Dropping the entry from pending_ lets the role be
// expected again, and the place is free at once although the figure stays two seconds more.
void LabourUnionManager::LetGo(Handle<LabourUnionMember> member) {
  if (std::erase(members, member) == 0) return;  // gone already
  std::erase(pending_, member->guildMemeberInfoAndFashion);
  memberPosOccupy[static_cast<size_t>(member->posIndexInUnion)] = false;
  member->Offline();
}
void LabourUnionManager::ClearAllMembers() {
  while (!members.empty()) LetGo(members.back());
}

// ---- The camera in a talk

void LabourUnionManager::SetCameraLightPost(Handle<SceneObject> member) {
  Show(XoqFixedFollowCamera(), false);
  // With the defaults, a member at the origin who faces +z has his eyes at (0, 1.8, 0), the camera
  // stands at (0, 1.8, 2.3) looking back at him, and the light at (0, 3.3, 2.3). He must already
  // be turned the right way, which DoCommunicate sees to.
  const Vector3 eyes = member->Position() + Vector3::up * cameraYOffset;
  const Vector3 place = eyes + member->Forward() * cameraDist;
  mCamera->object->SetPosition(place);
  mCamera->object->LookAt(eyes);
  // Whoever else is as near would stand between them, with his weapon.
  const int32 unseen = Layers::Find("hero");
  if (auto hero = AppGlobal::m_MainPlayer) TransformExtension::ChangeLayer(hero->m_EntityGo, unseen, true);
  for (auto& other : members) {
    if (!other) continue;
    // By default this takes in those within 3.3 m of the camera. Everyone else is put back on the
    // hall's layer in the same pass, so figures hidden for an earlier talk appear again.
    const bool isBetween =
        other->object != member && Vector3::Distance(other->object->Position(), place) < cameraDist + 1;
    TransformExtension::ChangeLayer(other->object, isBetween ? unseen : object->layer, true);
  }
  mCamera->cullingMask &= ~Layers::Mask(unseen);
  if (!mLight) return;
  mLight->object->SetPosition(place + Vector3::up * lightYOffset);
  mLight->object->LookAt(eyes);
}
void LabourUnionManager::ResetCameraLightPost() {
  Show(XoqFixedFollowCamera(), true);
  // Giving the layer back to the camera is enough to show everyone; figures moved to it may stay
  // there until the next talk sorts them.
  mCamera->cullingMask |= Layers::Mask(Layers::Find("hero"));
  if (!mLight) return;
  mLight->object->SetPosition(lightPosition);
  mLight->object->SetRotation(lightRotation);
}

// ---- The table

void LabourUnionManager::StartFightInUnion() {
  for (auto& piece : TableAndChairs) piece->bStart = true;
  Invoke(On<&LabourUnionManager::HideAllTabelAndChairs>(this), 2);
  // Cleared before the members go, so that Update does not fill the hall again. Entries in
  // waitingQueue stay there and come in after FinishFightInUnion.
  canSummon = false;
  ClearAllMembers();
  Show(XoqFixedFollowCamera(), false);
  if (!isFocusing) {
    const Vector3 from = mCamera->object->Position();
    StartRoutine(
        MoveCamera(from + Vector3::up, Quaternion::LookRotation(UnionCenterForFocus->Position() - from), true));
  }
  Show(CandlesParent, false);
  Show(CandlesEffParent, false);
  Invoke(On<&LabourUnionManager::LoadFightScene>(this), 2);
}
void LabourUnionManager::HideAllTabelAndChairs() {
  for (auto& piece : TableAndChairs) Show(piece, false);
}
void LabourUnionManager::FinishFightInUnion() {
  // If the fight ends within two seconds the hiding is still due, and would take away the
  // furniture shown again below.
  CancelInvoke(On<&LabourUnionManager::HideAllTabelAndChairs>(this));
  for (auto& piece : TableAndChairs) {
    piece->InvDissolve();
    Show(piece, true);
  }
  canSummon = true;
  Show(CandlesParent, true);
  Show(CandlesEffParent, true);
}

Routine LabourUnionManager::MoveCamera(Vector3 position, Quaternion rotation, bool comesBack) {
  isFocusing = true;
  auto camera = mCamera->object;
  const Vector3 from = camera->Position();
  const Quaternion turn = camera->Rotation();
  // At 0.6 a second the way takes about 1.7 s, whatever its length. Clearing isFocusing ends it
  // early, though with comesBack the 3 s wait and the return of the follow camera still happen.
  // Without comesBack, isFocusing stays set, and StartFightInUnion then starts no move of its own.
  for (float t = 0; t < 1; t += 0.6f * Time::deltaTime) {
    camera->SetPosition(Vector3::Lerp(from, position, t));
    camera->SetRotation(Quaternion::Lerp(turn, rotation, t));
    AWAIT(NextFrame());
    if (!isFocusing) break;  // called off
  }
  if (comesBack) {
    AWAIT(Seconds(3));
    Show(XoqFixedFollowCamera(), true);
    isFocusing = false;
  }
}
