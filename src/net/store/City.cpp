#include <algorithm>

#include "account/ProxyUser.h"
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "app/GameRunner.h"
#include "audio/SoundManager.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "com/com_area.pb.h"
#include "com/com_role.pb.h"
#include "content/ResourceManager.h"
#include "core/MessageDispatcher.h"
#include "core/TimerBehaviour.h"
#include "core/UIMsg.h"
#include "core/common/Language.h"
#include "core/common/Pictures.h"
#include "core/common/SceneSearch.h"
#include "core/ex/Parse.h"
#include "cs/cs_area.pb.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_area_unlock.pb.h"
#include "data/data_coin.pb.h"
#include "data/data_function_open.pb.h"
#include "data/data_treasure.pb.h"
#include "engine/animation/Animator.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/RoutineRun.h"
#include "engine/timeline/TimelineDirector.h"
#include "engine/timeline/VirtualCamera.h"
#include "features/city/MainCityScreen.h"
#include "features/city/MainCityTimeLineCtrl.h"
#include "features/city/NpcCtrl.h"
#include "features/city/NpcFunctionIcons.h"
#include "features/guide/GuideTypes.h"
#include "fx/LookAtTarget.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqComplexLevelManager.h"
#include "level/XoqTriggerEvent.h"
#include "net/NetDataMgr.h"
#include "net/records/Roles.h"
#include "net/send/Levels.h"
#include "story/CameraDragCtrl.h"
#include "story/TimeLineArea.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

using UIBus = MessageDispatcher<UIMsg>;

// ---- Areas of the city

Shared<Proto::Com::AreaInfo> NetDataMgr::AreaInfo() const {
  if (!RoleBaseInfo) return nullptr;
  return {RoleBaseInfo, RoleBaseInfo->mutable_maincityareainfo()};
}
static bool Has(const google::protobuf::RepeatedField<int32>& areas, int32 area) {
  return std::find(areas.begin(), areas.end(), area) != areas.end();
}
bool NetDataMgr::AreaIsUnlock(int32 area) {
  auto info = AreaInfo();
  return info && Has(info->areaunlock_infos(), area);
}
void NetDataMgr::HandleAreaInfoRes(Shared<Proto::CS::AreaRes> reply) {
  *RoleBaseInfo->mutable_maincityareainfo() = reply->data();
  const bool isSeen = reply->code() == Proto::CS::C_AreaActiveReq && AppGlobal::mGameRunner &&
                      GameAppStateManager::GetCurrentWorldState() == GameAppState::MainCity;
  isPreAreaTimeLinePlaying = isSeen && reply->id() != 1;  // which has nothing to show
  if (isSeen) PlayTimeLine(reply->id(), [area = reply->id()] { AppGlobal::NetData()->RefreshMainCityArea(area); });
}

template <class Reply>
static Map<int32, int32> Gifts(const Reply& reply) {
  Map<int32, int32> items;
  for (auto& gift : reply.gift_info()) items[gift.key()] = gift.value();
  return items;
}
void NetDataMgr::HandleGetAreaGift(Shared<Proto::CS::GetActiveAreaGiftRes> reply) {
  auto info = AreaInfo();
  if (!Has(info->area_gift_infos(), reply->id())) info->add_area_gift_infos(reply->id());
  GetRewardShow(Gifts(*reply));
  UIBus::SendMessage(UIMsg::Area_HandleGetAreaGift, 0);
}
void NetDataMgr::HandleGetAreaChest(Shared<Proto::CS::GetAreaChestRes> reply) {
  AreaInfo()->set_is_chest_get(reply->is_chest_get());
  GetRewardShow(Gifts(*reply));
  UIBus::SendMessage(UIMsg::Area_HandleGetAreaChest, 0);
}

void NetDataMgr::AreaActiveMainCity() {
  if (auto info = AreaInfo(); info->areaunlock_infos_size()) AreaInfoActive(info->areaunlock_infos(0));
}
void NetDataMgr::AreaInfoActive(int32 area) { CClientSendMessage::SendAreaChangeReq(Proto::CS::C_AreaActiveReq, area); }

// ---- An area becomes active before the player's eyes

namespace {

constexpr int32 kWealthArea = 3, kTreeArea = 7, kPropsArea = 8, kLastArea = 10;
bool KeepsItsPeople(int32 area) { return area >= 8 && area <= kLastArea; }

Handle<SceneObject> Fragment(int32 area) {
  auto props = MainCityTimeLineCtrl::Instance;
  const bool isOne = props && area >= 1 && area <= kLastArea;
  return isOne ? props->FragmentTimelines[static_cast<size_t>(area - 1)] : nullptr;
}
Handle<TimeLineArea> AreaOf(Handle<SceneObject> fragment) { return fragment ? fragment->Get<TimeLineArea>() : nullptr; }

// The city gives its camera away; neither hero nor buttons are there meanwhile.
class AreaPlay {
 public:
  explicit AreaPlay(int32 area) : area_(area), city_(GameUIRoots::Get<MainCityScreen>()) {
    auto store = AppGlobal::NetData();
    store->isAreaTimeLinePlaying = true;
    store->TimeLinePlayingAreaID = area;
    auto camera = Camera::Main();
    if (camera) SoundManager::AddSoundListener(camera->object);
    SoundManager::PlaySound(100009);
    if (city_) city_->ShowMaincityScreen(false);
    NpcFunctionsManager::Instance()->SetVisible(false);
    GameUIRoots::EnableJoystick(false);
    brain_ = camera ? camera->Get<VirtualCameraBrain>() : nullptr;
    if (brain_) brain_->SetEnabled(true);
    Show(Hero(), false);
    if (auto fragment = Fragment(area)) {
      director_ = fragment->Get<TimelineDirector>();
      if (director_) director_->SetEnabled(true);
      fragment->SetActive(true);
    }
    if (area == kLastArea) Show(host_ = CommonUtil::Find("npc001/npc01_Odalf_pf"), false);
  }
  float Length() const { return director_ ? director_->Duration() : 0; }
  ~AreaPlay() {
    Guard("the end of an area's cutscene", [this] {
      if (area_ == kLastArea) Show(Fragment(area_), false);
      Show(host_, true);
      AppGlobal::NetData()->isAreaTimeLinePlaying = false;
      if (brain_) brain_->SetEnabled(false);
      if (city_) city_->ShowMaincityScreen(true);
      NpcFunctionsManager::Instance()->SetVisible(true);
      GameUIRoots::EnableJoystick(true);
      Show(Hero(), true);
      SoundManager::AddSoundListenerToHero();
    });
  }

 private:
  static Handle<SceneObject> Hero() {
    return AppGlobal::m_MainPlayer ? AppGlobal::m_MainPlayer->m_EntityGoTemp : nullptr;
  }
  int32 area_;
  Handle<MainCityScreen> city_;
  Handle<VirtualCameraBrain> brain_;
  Handle<TimelineDirector> director_;
  Handle<SceneObject> host_;
};

// The hero looks at who stands there now, and so does the camera.
void LookAround(int32 area) {
  auto people = AreaOf(Fragment(area)) ? AreaOf(Fragment(area))->npcObj : nullptr;
  if (people && AppGlobal::m_MainPlayer) {
    const bool isFirstMeant = area == kWealthArea && people->ChildCount();
    AppGlobal::m_MainPlayer->SetLookAt((isFirstMeant ? people->Child(0) : people)->Position());
  }
  auto camera = CameraDragCtrl::Instance();
  if (area == kTreeArea) {
    camera->OnPanelDragStart();
    camera->OnPaneSetCamera({16.12368f, 2.632f});
  } else {
    camera->OnClickReset();
  }
  if (people && !KeepsItsPeople(area)) Destroy(people);
}

void EndGuideStep() {
  AppGlobal::NetData()->isPreAreaTimeLinePlaying = false;
  AppGlobal::NetData()->TriggerGuideEnd(GuideEndType::GuideEndType_CheckAreaActive, 0);
}

void TellOfArea(const Data::AreaUnlock& row) {
  auto tip = std::make_shared<Data::FunctionOpen>();
  tip->set_unlock_type(2);
  tip->set_unlock_tips(row.area_tips());
  tip->set_unlock_icon(row.area_icon());
  tip->set_function_des(row.area_name());
  tip->set_type_param(CommonUtil::GetUIText("UIUnlockTips_AreaUnlock"));
  GameUIRoots::ShowFuncUnlockPopTip(tip.get(), [tip] { EndGuideStep(); });  // the row lives as long as its tip
}

Routine PlayArea(int32 area, Action<> actionOnComplete) {
  UIBus::SendMessage(UIMsg::Area_AreaTimelineStrat, 0);
  AWAIT(EndOfFrame());
  if (area != 1) {
    {
      AreaPlay play(area);
      AWAIT(Seconds(play.Length()));
    }
    AppGlobal::NetData()->CreatNPC(area);
    actionOnComplete();
    LookAround(area);
    auto row = DataManager::Instance()->GetAreaUnlockByid(area);
    if (row && !row->area_tips().empty()) {
      TellOfArea(*row);
    } else {
      EndGuideStep();
      AWAIT(NextFrame());
    }
  }
  UIBus::SendMessage(UIMsg::Area_AreaTimelineEnd, 0);
}

}  // namespace

void NetDataMgr::PlayTimeLine(int32 area, Action<> actionOnComplete) {
  AppGlobal::mGameRunner->GoStartCoroutine(PlayArea(area, std::move(actionOnComplete)));
}

// ---- The city as far as it is open

void NetDataMgr::RefreshMainCityArea(int32 area) {
  auto blocks = CommonUtil::Find("areaCollider");
  auto props = MainCityTimeLineCtrl::Instance;
  if (!blocks || !props) return;
  if (props->tree) props->tree->object->SetActive(AreaIsActive(kTreeArea));
  auto open = [](int32 active) {
    auto fragment = Fragment(active);
    Show(fragment, true);
    if (auto scene = AreaOf(fragment); scene && scene->npcObj && !KeepsItsPeople(active)) Destroy(scene->npcObj);
  };
  auto& active = AreaInfo()->areaactive_infos();
  const bool isAllOpen = active.size() >= kLastArea;
  if (isAllOpen) {
    for (int32 i = 1; i <= kLastArea; i++) open(i);
    Show(props->giantObj, false);
    blocks->SetActive(false);
  } else {
    for (const int32 opened : active) {
      if (opened < 1) continue;
      open(opened);
      if (!KeepsItsPeople(opened)) Show(blocks->Find(std::to_string(opened)), false);
    }
  }
  Show(Fragment(kLastArea), false);
  UpdateWealthArea();
  if (!isAllOpen && area == kPropsArea) CreatFashionAndPass();
}

// Where an NPC stands is what the level's trigger for it says.
void NetDataMgr::CreatNPC(int32 area) {
  if (area == kWealthArea) return;
  if (area == kTreeArea) {
    if (auto scene = CommonUtil::Find("Static")) Show(scene->Find("item01_Hugtree_pf"), true);
    return;
  }
  const auto ids = DataManager::Instance()->GetNpcIDByOpenarea(area);
  auto level = XoqComplexLevelConfig::Instance();
  auto triggers = level->levelManager ? level->levelManager->object->Find("New XoqComplexTrigger/NpcAdd") : nullptr;
  if (!triggers) return;
  auto events = triggers->GetAll<XoqTriggerEvent>();
  for (const int32 id : ids) {
    auto places = std::find_if(events.begin(), events.end(), [id](auto& event) {
      return event->actionParams.size() > 1 && Ex::ParseInt(event->actionParams[0]) == id;
    });
    if (places == events.end()) continue;
    const auto points = level->GetGroupPosByID(Ex::ParseInt((*places)->actionParams[1]));
    if (!points.empty()) NpcCtrl::CreatNPC(id, points[0]);
  }
}

// ---- Wealth

Handle<SceneObject> NetDataMgr::GetWealthArea() {
  auto props = MainCityTimeLineCtrl::Instance;
  return props ? props->goldcoinArea : nullptr;
}

void NetDataMgr::UpdateWealthArea() {
  wealthArea = GetWealthArea();
  if (!wealthArea) return;
  const bool isOpen = AreaIsActive(kWealthArea);
  wealthArea->SetActive(isOpen);
  if (!isOpen) return;
  UpdateWealthCoins();
  for (auto& treasure : DataManager::Instance()->GetWealthTreasureDatas()) ShowSpoil(*treasure);
}

void NetDataMgr::UpdateWealthCoins() {
  constexpr int32 kLargest = 5;
  auto props = MainCityTimeLineCtrl::Instance;
  const int32 now = GetRoleBagItemVoQtyByDataId(1001);
  if (!props || (now == gold && props->GoldStack())) return;
  if (isAreaTimeLinePlaying && TimeLinePlayingAreaID == kWealthArea) return;
  if (!wealthArea) wealthArea = GetWealthArea();
  if (!wealthArea) return;
  wealthArea->SetActive(true);
  gold = now;
  int32 stage = 0;
  for (auto& row : DataManager::Instance()->GetWealthCoinDatas()) {
    if (row->coin_count() > gold) break;
    stage = std::min(row->list(), kLargest);
  }
  if ((stage != 0 && stage != indexCoin) || !props->GoldStack()) props->LoadGoldCoin(indexCoin = stage);
  if (HaveGetChest(*AreaInfo()))
    Show(props->goCoinBoxOpened, true);
  else if (props->blackAnimated_Gold_eff)
    props->blackAnimated_Gold_eff->object->SetActive(true);
}

void NetDataMgr::ShowSpoil(const Data::Treasure& row) {
  if (row.prefab().empty()) return;
  if (!wealthArea) wealthArea = GetWealthArea();
  if (!wealthArea) return;
  wealthArea->SetActive(true);
  Show(wealthArea->Find(row.prefab()), GetRoleBagItemNumByDataId(row.id()) >= 1);
}

// ---- Things that stand at their places once there is use for them

static void PlaceAt(const std::string& anchor, const std::string& path, Action<Handle<SceneObject>> placed = nullptr) {
  ResourceManager::Instance()->LoadResource(path, [=](Shared<ResLoadParams>, Handle<Object> loaded) {
    auto asset = loaded.As<SceneObject>();
    auto place = CommonUtil::Find(anchor);
    if (!asset || !place) return;
    auto thing = asset->Copy(place);
    thing->name = anchor;
    thing->localPosition = {};
    thing->localRotation = Quaternion::identity;
    thing->SetActive(true);
    placed(thing);
  });
}

void NetDataMgr::CreatFashionAndPass() {
  PlaceAt("PassPosByMaincity", PassPath);
  PlaceAt("FashionPosByMaincity", FashionPath);
}

void NetDataMgr::CreateHookAndPass() {
  const std::string name = "OnhookByMaincity";
  auto place = CommonUtil::Find(name);
  if (HookPath.empty() || !place) return;
  if (auto chest = place->Find(name))
    ShowHookRewardTips(chest);
  else
    PlaceAt(name, HookPath, [](Handle<SceneObject> placed) { AppGlobal::NetData()->ShowHookRewardTips(placed); });
}

// Over the chest stands a sign once there is an hour's reward in it.
void NetDataMgr::ShowHookRewardTips(Handle<SceneObject> parent) {
  const std::string name = "OnhookTipsIcon", folder = "Prefab/UI/$HookRewardsScreen/";
  TimerBehaviour::Instance()->StopRoutine(std::exchange(hookTimeRoutine, nullptr));
  auto icon = parent->Find(name);
  if (!CheckAccumulateHookRewards(1)) {
    Show(icon, false);
    return StartHookTimeCountRoutine();
  }
  if (icon) return Show(icon, true);
  AttachAsset(folder + "OnhookTips.prefab", parent, [name, folder](Handle<SceneObject> made) {
    made->name = name;
    made->localPosition = {0, 1.2f, 0};
    made->localRotation = Quaternion::identity;
    made->Add<LookAtTarget2D>()->target = AppGlobal::MainCamera();
    if (auto picture = made->GetBelow<SpriteRenderer>(true)) CommonUtil::LoadSprite(folder + "chest.png", picture);
  });
}

bool NetDataMgr::CheckAccumulateHookRewards(int32 hours) {
  constexpr int64 kHour = 3600;
  return std::any_of(ChapterHookInfos.begin(), ChapterHookInfos.end(),
                     [&](auto& chapter) { return GetChapterHookTime(chapter->hook_time()) / kHour >= hours; });
}
int64 NetDataMgr::GetChapterHookTime(int64 start) {
  constexpr int64 kMinute = 60;
  const int64 most =
      Ex::ParseInt(DataManager::Instance()->GetGlobalValue(GlobalType::ChapterHookTimeLimit, "0")) * kMinute;
  return std::clamp<int64>(ProxyUser::Instance()->ServerTime() - start, 0, most);
}

static Routine CountHookTime() {
  constexpr int32 kHour = 3600;
  auto store = [] { return AppGlobal::NetData(); };
  while (store()->hookMaxTime < kHour) {
    store()->hookMaxTime++;
    AWAIT(Seconds(1));
  }
  store()->hookTimeRoutine = nullptr;  // it ends by itself
  store()->CreateHookAndPass();
}
void NetDataMgr::StartHookTimeCountRoutine() {
  hookMaxTime = 0;
  for (auto& chapter : ChapterHookInfos)
    hookMaxTime = std::max(hookMaxTime, static_cast<int32>(GetChapterHookTime(chapter->hook_time())));
  auto timers = TimerBehaviour::Instance();
  timers->StopRoutine(hookTimeRoutine);
  hookTimeRoutine = timers->StartRoutine(CountHookTime());
}

// ---- The world tree

void NetDataMgr::HandleTreeProgressInfoRes(Shared<Proto::CS::GetTreeProgressInfoRes> reply) {
  if (!reply) return Console::Error("The progress of the world tree is unknown");
  TreeProgressInfo = reply;
}
void NetDataMgr::HandleUnlockTreeProgressRes(Shared<Proto::CS::UnlockTreeProgressRes> reply) {
  const bool isUnlocked = reply && reply->state() == 1;
  if (isUnlocked) UIBus::SendMessage(UIMsg::WorldTreeUnlock, -1, reply);
  Tip(isUnlocked ? "uiWorldTreeUnlockSuccess" : "uiWorldTreeUnlockFail");
}

// ---- People whom the hero has met

bool NetDataMgr::AlreadyKnownNPC(int32 id) { return Has(RoleBaseInfo->known_npcs(), id); }
void NetDataMgr::MeetNPC(int32 id) {
  if (!AlreadyKnownNPC(id)) RoleBaseInfo->add_known_npcs(id);
}
