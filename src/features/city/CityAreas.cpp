/*
 * Stages the opening of the city's areas and keeps its scenery in step with the areas that the
 * store calls active. Begin resets the state and shows what is open; Open starts PlayArea, which
 * runs the cutscene inside an AreaPlay, then places people, refreshes the scenery and shows a tip.
 * The shared Opening tells others that an opening is on until that tip is closed, and tells
 * ShowGold whose cutscene is playing. The gold, the treasures and the idle chest can also be
 * refreshed on their own, as they check for themselves whether their area is open.
 */
#include "features/city/CityAreas.h"

#include <algorithm>

#include "app/AppGlobal.h"
#include "app/GameRunner.h"
#include "audio/SoundManager.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "com/com_area.pb.h"
#include "com/com_role.pb.h"
#include "content/ResourceManager.h"
#include "core/MessageDispatcher.h"
#include "core/TimerBehaviour.h"
#include "core/UIMsg.h"
#include "core/common/SceneSearch.h"
#include "core/ex/Parse.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "data/data_area_unlock.pb.h"
#include "data/data_coin.pb.h"
#include "data/data_function_open.pb.h"
#include "data/data_treasure.pb.h"
#include "engine/animation/Animator.h"
#include "engine/render/Camera.h"
#include "engine/timeline/TimelineDirector.h"
#include "engine/timeline/VirtualCamera.h"
#include "features/city/MainCityTimeLineCtrl.h"
#include "features/city/NpcCtrl.h"
#include "features/guide/GuideTypes.h"
#include "fx/LookAtTarget.h"
#include "lang/Statics.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqComplexLevelManager.h"
#include "level/XoqTriggerEvent.h"
#include "net/NetDataMgr.h"
#include "net/records/Roles.h"
#include "story/CameraDragCtrl.h"
#include "story/TimeLineArea.h"
#include "ui/GameUIRoots.h"
#include "ui/Holds.h"
#include "ui/SmallWords.h"

using UIBus = MessageDispatcher<UIMsg>;

namespace {

constexpr int32 kWealthArea = 3, kTreeArea = 7, kPropsArea = 8, kLastArea = 10;
// For areas 8 to 10 the people in the fragment aren't destroyed, and their colliders stay until
// the whole city is open.
bool KeepsItsPeople(int32 area) { return area >= 8 && area <= kLastArea; }

// The two end at different times: played goes back to 0 with the cutscene, isOn is cleared later,
// when the tip is closed.
struct Opening {
  bool isOn = false;
  int32 played = 0;  // whose cutscene runs
};
Opening& State() { return Global<Opening>(); }

Handle<SceneObject> Fragment(int32 area) {
  auto props = MainCityTimeLineCtrl::Instance;
  // Area numbers start at 1 and the list at 0, so area 3 is entry 2. Numbers outside 1 to 10 give
  // null.
  const bool isOne = props && area >= 1 && area <= kLastArea;
  return isOne ? props->FragmentTimelines[static_cast<size_t>(area - 1)] : nullptr;
}
Handle<TimeLineArea> AreaOf(Handle<SceneObject> fragment) { return fragment ? fragment->Get<TimeLineArea>() : nullptr; }

// The city gives its camera away; neither hero nor buttons are there meanwhile.
class AreaPlay {
 public:
  explicit AreaPlay(int32 area) : area_(area) {
    // Set before anything is shown, so that ShowGold leaves the heap alone while the treasury's
    // own cutscene runs.
    State().played = area;
    auto camera = Camera::Main();
    if (camera) SoundManager::AddSoundListener(camera->object);
    SoundManager::PlaySound(100009);
    brain_ = camera ? camera->Get<VirtualCameraBrain>() : nullptr;
    if (brain_) brain_->SetEnabled(true);
    Show(Hero(), false);
    if (auto fragment = Fragment(area)) {
      director_ = fragment->Get<TimelineDirector>();
      if (director_) director_->SetEnabled(true);
      fragment->SetActive(true);
    }
    // The handle is kept so that the destructor brings back the very object hidden here. For other
    // areas it stays null.
    if (area == kLastArea) Show(host_ = CommonUtil::Find("npc001/npc01_Odalf_pf"), false);
  }
  // Without a director the length is 0, and PlayArea goes on without a real wait.
  float Length() const { return director_ ? director_->Duration() : 0; }
  // Gives back what the constructor took, however the scope is left. The last area's fragment is
  // hidden again; the others stay, as they are parts of the opened city.
  ~AreaPlay() {
    Guard("the end of an area's cutscene", [this] {
      if (area_ == kLastArea) Show(Fragment(area_), false);
      Show(host_, true);
      State().played = 0;
      if (brain_) brain_->SetEnabled(false);
      Show(Hero(), true);
      SoundManager::AddSoundListenerToHero();
    });
  }

 private:
  static Handle<SceneObject> Hero() {
    return AppGlobal::m_MainPlayer ? AppGlobal::m_MainPlayer->m_EntityGoTemp : nullptr;
  }
  // Members are built before the constructor's body and destroyed after the destructor's, so both
  // holds span the whole cutscene, with its setup and its end.
  const Held<HoldJoystick> joystick_{true};
  const Held<HideCity> city_{true};
  int32 area_;
  Handle<VirtualCameraBrain> brain_;
  Handle<TimelineDirector> director_;
  Handle<SceneObject> host_;
};

// The hero looks at who stands there now, and so does the camera.
void LookAround(int32 area) {
  auto people = AreaOf(Fragment(area)) ? AreaOf(Fragment(area))->npcObj : nullptr;
  if (people && AppGlobal::m_MainPlayer) {
    // In the treasury the hero turns to the first of the people there, elsewhere to the object
    // that holds them.
    const bool isFirstMeant = area == kWealthArea && people->ChildCount();
    AppGlobal::m_MainPlayer->SetLookAt((isFirstMeant ? people->Child(0) : people)->Position());
  }
  auto camera = CameraDragCtrl::Instance();
  if (area == kTreeArea)
    camera->OnPaneSetCamera({16.12368f, 2.632f});
  else
    camera->OnClickReset();
  // Has to come last, since the hero's gaze takes its point from these people.
  if (people && !KeepsItsPeople(area)) Destroy(people);
}

void EndOpening() {
  // Cleared before the guide hears of it, so that whatever it starts finds IsOpening false.
  State().isOn = false;
  Store()->TriggerGuideEnd(GuideEndType::GuideEndType_CheckAreaActive, 0);
}

void TellOfArea(const Data::AreaUnlock& row) {
  // The area's texts and icon are put into a made-up row of another table, so that the tip for
  // opened functions can show an area too.
  auto tip = std::make_shared<Data::FunctionOpen>();
  tip->set_unlock_type(2);
  tip->set_unlock_tips(row.area_tips());
  tip->set_unlock_icon(row.area_icon());
  tip->set_function_des(row.area_name());
  tip->set_type_param(GetUIText("UIUnlockTips_AreaUnlock"));
  GameUIRoots::ShowFuncUnlockPopTip(tip.get(), [tip] { EndOpening(); });  // the row lives as long as its tip
}

// ---- People and things

// Where an NPC stands is what the level's trigger for it says.
void PlacePeople(int32 area) {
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
    // The first parameter of a trigger is the NPC, the second the group of points: with {"12",
    // "5"}, NPC 12 stands on the first point of group 5. Without a trigger or a point the NPC
    // isn't created.
    auto places = std::find_if(events.begin(), events.end(), [id](auto& event) {
      return event->actionParams.size() > 1 && Ex::ParseInt(event->actionParams[0]) == id;
    });
    if (places == events.end()) continue;
    const auto points = level->GetGroupPosByID(Ex::ParseInt((*places)->actionParams[1]));
    if (!points.empty()) NpcCtrl::CreatNPC(id, points[0]);
  }
}

void PlaceAt(const std::string& anchor, const std::string& path, Action<Handle<SceneObject>> placed = nullptr) {
  ResourceManager::Instance()->LoadResource(path, [=](Shared<ResLoadParams>, Handle<Object> loaded) {
    auto asset = loaded.As<SceneObject>();
    // Looked up once the asset has loaded, not before the request: if the anchor is gone by then,
    // nothing is placed.
    auto place = CommonUtil::Find(anchor);
    if (!asset || !place) return;
    auto thing = asset->Copy(place);
    // The copy takes the name of its anchor, and ShowIdleChest finds an already placed chest by
    // it.
    thing->name = anchor;
    thing->localPosition = {};
    thing->localRotation = Quaternion::identity;
    thing->SetActive(true);
    placed(thing);
  });
}

void PlaceFashionAndPass() {
  PlaceAt("PassPosByMaincity", "arts/props/$city/ExhibitionStand.prefab");
  PlaceAt("FashionPosByMaincity", "arts/props/$city/Mirror.prefab");
}

void ShowTreasury() {
  // Used without a check here, as ShowCity has made sure that it exists.
  auto props = MainCityTimeLineCtrl::Instance;
  const bool isOpen = Store()->AreaIsActive(kWealthArea);
  Show(props->goldcoinArea, isOpen);
  if (!isOpen) return;
  CityAreas::ShowGold();
  for (auto& treasure : DataManager::Instance()->GetWealthTreasureDatas()) CityAreas::ShowTreasure(*treasure);
}

// Shows those parts of the city that are open.
void ShowCity() {
  auto blocks = CommonUtil::Find("areaCollider");
  auto props = MainCityTimeLineCtrl::Instance;
  if (!blocks || !props) return;
  auto store = Store();
  if (props->tree) props->tree->object->SetActive(store->AreaIsActive(kTreeArea));
  auto open = [](int32 active) {
    auto fragment = Fragment(active);
    Show(fragment, true);
    if (auto scene = AreaOf(fragment); scene && scene->npcObj && !KeepsItsPeople(active)) Destroy(scene->npcObj);
  };
  auto& active = store->AreaInfo()->areaactive_infos();
  // Goes by the number of entries. With ten of them all areas are shown by number and the
  // colliders vanish together; with fewer, the entries themselves are followed.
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
  // The loops above may have shown the last area's fragment, which is on during its cutscene and
  // at no other time.
  Show(Fragment(kLastArea), false);
  ShowTreasury();
}

Routine PlayArea(int32 area) {
  UIBus::SendMessage(UIMsg::Area_AreaTimelineStrat, 0);
  AWAIT(EndOfFrame());
  // Area 1 has no cutscene, people or tip; it just sends both messages, a frame apart.
  if (area != 1) {
    {
      // The inner block ends the cutscene before the city is refreshed. Otherwise played would
      // still name the treasury, and ShowGold, called through ShowCity, would return without a
      // heap.
      AreaPlay play(area);
      AWAIT(Seconds(play.Length()));
    }
    PlacePeople(area);
    ShowCity();
    if (area == kPropsArea) PlaceFashionAndPass(), CityAreas::ShowIdleChest();
    LookAround(area);
    auto row = DataManager::Instance()->GetAreaUnlockByid(area);
    if (row && !row->area_tips().empty()) {
      // With a tip, the opening ends when the player closes it, so the message below can go out
      // while IsOpening is still true. Without one it ends at once.
      TellOfArea(*row);
    } else {
      EndOpening();
      AWAIT(NextFrame());
    }
  }
  UIBus::SendMessage(UIMsg::Area_AreaTimelineEnd, 0);
}

}  // namespace

void CityAreas::Begin() {
  // The state is global, so it is reset for each newly loaded city.
  State() = {};
  if (Store()->AreaIsActive(kPropsArea)) PlaceFashionAndPass();
  ShowCity();
}

void CityAreas::Open(int32 area) {
  // Set before the routine starts, so IsOpening is true at once. For area 1 it must stay false, as
  // PlayArea never gets to EndOpening there.
  State().isOn = area != 1;  // which has nothing to show
  AppGlobal::mGameRunner->GoStartCoroutine(PlayArea(area));
}
bool CityAreas::IsOpening() { return State().isOn; }

// ---- The treasury

void CityAreas::ShowGold() {
  constexpr int32 kLargest = 5;
  auto props = MainCityTimeLineCtrl::Instance;
  auto store = Store();
  if (!props || !props->goldcoinArea || !store->AreaIsActive(kWealthArea) || State().played == kWealthArea) return;
  int32 heap = 0;
  for (auto& row : DataManager::Instance()->GetWealthCoinDatas()) {
    // Stops at the first row that the player can't afford, so the rows must be sorted by coins.
    // With rows at 100, 500 and 1000 and 600 gold, the second row sets the heap; sizes above 5
    // count as 5.
    if (row->coin_count() > store->GetRoleBagItemVoQtyByDataId(kGold)) break;
    heap = std::min(row->list(), kLargest);
  }
  // A heap of 0 is loaded just when there is none yet; one that already stands isn't replaced by
  // it.
  if (heap != 0 || !props->GoldStack()) props->LoadGoldCoin(heap);
  const bool isOpened = HaveGetChest(*store->AreaInfo());
  Show(props->goCoinBoxOpened, isOpened);
  if (props->blackAnimated_Gold_eff) props->blackAnimated_Gold_eff->object->SetActive(!isOpened);
}

void CityAreas::ShowTreasure(const Data::Treasure& row) {
  auto props = MainCityTimeLineCtrl::Instance;
  auto store = Store();
  if (row.prefab().empty() || !props || !props->goldcoinArea || !store->AreaIsActive(kWealthArea)) return;
  // The prefab's name is also that of the object in the treasury, so owning one merely switches it
  // on.
  Show(props->goldcoinArea->Find(row.prefab()), store->GetRoleBagItemNumByDataId(row.id()) >= 1);
}

// ---- The idle rewards

static void ShowSign(Handle<SceneObject> chest) {
  constexpr int64 kHour = 3600;
  constexpr const char* kWait = "IdleChest";
  const std::string name = "OnhookTipsIcon";
  auto store = Store();
  auto icon = chest->Find(name);
  // Removed first on either path, so that repeated calls never leave two timers waiting for the
  // sign.
  TimerBehaviour::Instance()->RemoveTimer(kWait);
  if (!store->CheckAccumulateHookRewards(1)) {
    Show(icon, false);
    int64 idle = 0;
    // The longest idle chapter decides. After 2400 seconds there, the sign is looked at again in
    // 1200.
    for (auto& chapter : store->ChapterHookInfos)
      idle = std::max(idle, store->GetChapterHookTime(chapter->hook_time()));
    return TimerBehaviour::After(static_cast<float>(kHour - idle), Action<>(chest, [chest] { ShowSign(chest); }), false,
                                 kWait);
  }
  if (icon) return Show(icon, true);
  AttachAsset("Prefab/UI/$HookRewardsScreen/OnhookTips.prefab", chest, [name](Handle<SceneObject> made) {
    made->name = name;
    made->localPosition = {0, 1.2f, 0};
    made->localRotation = Quaternion::identity;
    made->Add<LookAtTarget2D>()->target = AppGlobal::MainCamera();
  });
}

void CityAreas::ShowIdleChest() {
  const std::string name = "OnhookByMaincity";
  auto place = CommonUtil::Find(name);
  auto store = Store();
  if (!place || !store->AreaIsActive(kPropsArea) || !HaveGetChest(*store->AreaInfo())) return;
  // A chest that is already there just has its sign brought up to date; a new one gets it as soon
  // as it has loaded.
  if (auto chest = place->Find(name))
    ShowSign(chest);
  else
    PlaceAt(name, "arts/props/$city/IdleChest.prefab", On<&ShowSign>());
}
