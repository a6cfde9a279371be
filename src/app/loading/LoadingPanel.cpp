/*
 * Runs the loading screen from opening to closing. Opening shows either a tip, perhaps with a
 * movie, or first the two fighters of a duel; then ReportReady runs the post actions, which let
 * the opener go on. When the new scene calls FadeOut, the closing routine fills the bar, announces
 * the end of loading and closes the screen. If a movie is still playing, EndMovie starts that
 * routine instead. The flags bLoadOK_, isReady_ and isPlayMovie_ keep these steps from running
 * twice.
 */
#include "app/loading/LoadingPanel.h"

#include "account/QevCollectClient.h"
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "app/loading/LoadingControl.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/flow/BattleSceneManager.h"
#include "com/com_role.pb.h"
#include "content/ResourceManager.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/common/SceneSearch.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_role.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_job_change.pb.h"
#include "data/data_loadingscene_tips.pb.h"
#include "data/data_role_init.pb.h"
#include "data/data_tombbell_controller.pb.h"
#include "engine/scene/Time.h"
#include "features/chapters/LevelBuildingManager.h"
#include "features/chapters/results/GameOverScreen.h"
#include "features/city/MainCityScreen.h"
#include "features/friends/NoticeMessageScreen.h"
#include "features/friends/PlayerInfoItem.h"
#include "features/rooms/GameNetPortal.h"
#include "features/session/NetworkUserData.h"
#include "features/skills/fashion/FashionInfoManager.h"
#include "features/versus/PVPFightScreen.h"
#include "fx/EffectManager.h"
#include "lang/Statics.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"
#include "net/NetDataMgr.h"
#include "player/input/InputManager.h"
#include "story/SensibilityEventManager.h"
#include "ui/GameUIRoots.h"
#include "ui/PageTurn.h"
#include "ui/widgets/Show3DRoleModel.h"

namespace {

constexpr float kFullAfter = 5;  // s
// The bar reaches this after 4.75 s (0.95 of 5 s) and rests there until the closing routine sets
// it to 1.
constexpr float kMostWhileLoading = 0.95f;
const std::string kPictures = "Prefab/UI/$LoadingScreen/";
const Map<int32, std::string> kMovies = {{105, "Movie/PPT0.mp4"}};  // by level

}  // namespace

// The board stays as it is on the way into the guild camp and out of it.
void LoadingControl::OnEnable() {
  const bool camp = GameAppStateManager::IsIn(GameAppState::GuildCamp) ||
                    GameAppStateManager::GetLastWorldState() == GameAppState::GuildCamp;
  if (!camp) loadBoardBg->SetActive(true);
}

void LoadingPanel::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  bLoadOK_ = false;
  // Must be set before LodadingInit, which may call ReportReady right away.
  postActionsWait = true;  // for ReportReady
  control->UpdateInfo = On<&LoadingPanel::Step>(this);
  AtReset([] { IsLoading = false; });
  NoticeMessageScreen::InterruptShowMessage();
  if (showRoleModel || GameAppStateManager::IsIn(GameAppState::BattlePVP))
    InitPVP();
  else
    LodadingInit(AppGlobal::nLevelID);
  IsLoading = true;
  SoundManager::StudioSystemEnable(false);
  SensibilityEventManager::Instance()->Init();
  LevelBuildingManager::Instance()->Init();
  control->Invoke([] { GameUIRoots::ExecCloseUIActions(); }, 0);
}

// Starts the bar and tip over for another scene. isReady_ is left as it is, so post actions that
// have already run don't run a second time.
void LoadingPanel::Reset() {
  if (!control) return;            // it begins with the new scene as soon as it is there
  control->StopRoutine(fadeOut_);  // it would close the screen in the middle of the next loading
  // A versus view left over from a duel must give way to the normal one, and its sounds and models
  // must go, when the next scene isn't a duel.
  if (isVersus_ && !GameAppStateManager::IsIn(GameAppState::BattlePVP)) {
    ShowVersus(false);
    EndVersus();
  }
  bLoadOK_ = false;
  fprogress_ = 0;
  LodadingInit(AppGlobal::nLevelID);
  IsLoading = true;
  GameUIRoots::ExecCloseUIActions();
}

void LoadingPanel::Step() {
  if (auto panel = control->object->Get<Panel>(); isVersus_ && panel && panel->alpha == 0)
    KeepPicture();  // until the fighters have come: the city would flash up
  // From here on the bar belongs to FadeOutImple.
  if (bLoadOK_) return;
  fprogress_ += Time::deltaTime / kFullAfter;
  control->progressBar->fillAmount = std::min(fprogress_, kMostWhileLoading);
  if (!control->model) return;
  control->model->SetActive(true);
  control->model->RotateAround(control->model->Position(), Vector3::up, -90 * Time::deltaTime);
}

// ---- Tip and movie

void LoadingPanel::LodadingInit(int32 _loadSceneId) {
  // Without a movie the opener may go on at once; with one, PlayMovie reports ready later.
  if (!StartMovie(_loadSceneId)) ReportReady();
  if (DataManager::Instance()->GetLevelCfg(_loadSceneId)) ShowTip(_loadSceneId);
  control->progressBar->object->SetActive(true);
}

void LoadingPanel::ShowTip(int32 level) {
  auto tip = DataManager::Instance()->GetLoadingSceneDataByID(level);
  if (!tip) return;
  control->itemName->SetText(GetUIText(tip->name()));
  control->itemDescribe->SetText(GetUIText(tip->bg_describe()));
  auto picture = Split(tip->bg_picture(), ',');
  // The field holds the prefab and the sprite, split by a comma: "a,b" loads sprite b from
  // a.prefab. With fewer than two parts the old picture stays.
  if (picture.size() < 2) return;
  ResourceManager::Instance()->LoadIcon(kPictures + picture[0] + ".prefab", picture[1], control->itemImage);
}

// Returns whether a movie was started; on false the caller must report ready itself. A movie
// listed for the level replaces one that was asked for, and a boss battle drops both.
bool LoadingPanel::StartMovie(int32 level) {
  if (auto* movie = kMovies.Find(level)) NextMovieName = *movie;
  if (AppGlobal::isEnterBossBattle(false)) NextMovieName.clear();
  if (NextMovieName.empty() || !control->MovieCtrl) return false;
  isPlayMovie_ = true;
  auto movie = control->MovieCtrl;
  movie->object->SetActive(true);
  movie->Load(NextMovieName);
  // Background loading yields to the movie; EndMovie and FadeOut lift this again.
  AppGlobal::SetBackGroundLoadingPrioriyLow(true);
  // A movie that fails must still report ready, or the opener would wait for PlayMovie to do it.
  movie->SetOnStateError(Action<std::string>(this, [this](const std::string&) { EndMovie(), ReportReady(); }));
  movie->SetOnEnd(On<&LoadingPanel::EndMovie>(this));
  StartRoutine(PlayMovie());
  return true;
}

// The scene loads behind the movie.
Routine LoadingPanel::PlayMovie() {
  AWAIT(Seconds(5));
  // Cleared even if the movie has failed meanwhile, so that the next loading doesn't play it
  // again.
  NextMovieName.clear();
  // EndMovie has already hidden the player, so there is nothing left to play.
  if (!isPlayMovie_) co_return;
  control->MovieCtrl->Play();
  ReportReady();
}

// Reached by the movie's end, an error or the skip button; only the first of them has an effect.
void LoadingPanel::EndMovie() {
  if (!std::exchange(isPlayMovie_, false)) return;
  control->MovieCtrl->object->SetActive(false);
  AppGlobal::SetBackGroundLoadingPrioriyLow(false);
  // FadeOut came during the movie and left the closing to this call. If the scene isn't loaded
  // yet, FadeOut will start it.
  if (bLoadOK_) fadeOut_ = StartRoutine(FadeOutImple());
}

void LoadingPanel::ReportReady() {
  if (std::exchange(isReady_, true)) return;
  RunPostActions();
}

// ---- The end

void LoadingPanel::FadeOut() {
  // A second call must not start a second closing routine.
  if (std::exchange(bLoadOK_, true)) return;
  if (!isPlayMovie_) {
    fadeOut_ = StartRoutine(FadeOutImple());
    return;
  }
  // The scene is there, so loading no longer needs to yield, and only now can the player skip the
  // movie.
  AppGlobal::SetBackGroundLoadingPrioriyLow(false);
  if (control->MovieSkip) BindClick(control->MovieSkip, On<&LoadingPanel::EndMovie>(this));
}

// Ranked floors have no graves. Levels that wait for their ghosts don't wait there.
static void CountMissingGraves() {
  constexpr int32 kGrave = 2;
  // Outside ranked floors the graves exist and report their own end.
  if (!BattleSceneManager::Instance()->instanceRank) return;
  for (auto& row : DataManager::Instance()->GetTombbellController(Store()->InstEnterId(), Store()->LevelDif()))
    if (row->camp() == kGrave)
      XoqEventManager::SendToLevel("LevelEvents", XoqTriggerActionType::TombMonsterDie,
                                   {std::to_string(row->group_id())});
}

// Closes the screen in fixed steps: a normal loading takes about one second, a duel five more (1 +
// 4) for the strike, and the city at least 1.9 more.
Routine LoadingPanel::FadeOutImple() {
  if (isVersus_) {
    control->startEff->SetActive(false);
    AWAIT(Seconds(1));
    if (control->mainText) control->mainText->PlayForward();
    for (auto& fighter : {playerLoad_, enemyLoad_})
      if (fighter) fighter->UpdateAnimContronal("attack_pvp");
    // Not awaited: the camera moves during the four seconds of the next line, so both numbers must
    // stay equal.
    StartRoutine(CameraMove(4));
    AWAIT(Seconds(4));
  }
  control->progressBar->fillAmount = 1;
  // Lets the full bar be drawn before the work that follows.
  AWAIT(EndOfFrame());
  AWAIT(EndOfFrame());
  InputManager::SetJoystickUIMode(false);
  AWAIT(Seconds(1));
  // The level hears of the end while IsLoading is still true; the flag falls only further down.
  XoqEventManager::SendToLevel("LevelEvents", XoqTriggerActionType::Level_Loading_Finish);
  CountMissingGraves();
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_Level_Loading_Finish, 0);
  if (GameAppStateManager::IsIn(GameAppState::MainCity)) AWAIT(WaitForCity());
  IsLoading = false;
  SoundManager::StudioSystemEnable(true);
  AWAIT(NextFrame());
  if (GameAppStateManager::IsIn(GameAppState::BattlePVE))
    QevCollectClient::GuideStepFromLevel(Store()->LevelDif(), Store()->InstEnterId());
  OnClose();
  // The hard mode notice is shown only if no other screen lies over the city, the role has a top
  // level above 0 and no game-over screen is due.
  const bool isCitySeen = GameAppStateManager::IsIn(GameAppState::MainCity) &&
                          GameUIRoots::CheckIfTopmostScreen().Get() == GameUIRoots::Get<MainCityScreen>().Get();
  if (isCitySeen && Store()->RoleBaseInfo->top_level() > 0 && !GameOverScreen::ShowGameOverScreen)
    GameUIRoots::ShowCurHardMode();
}

// The city screen may open later than its scene, so this asks for it every 0.1 s before using it.
Routine LoadingPanel::WaitForCity() {
  while (!GameUIRoots::Get<MainCityScreen>()) AWAIT(Seconds(0.1f));
  GameUIRoots::Get<MainCityScreen>()->CheckToast();
  Store()->TriggerGuideEventInMainCity();
  AWAIT(Seconds(1.9f));
}

void LoadingPanel::OnClose() {
  // Closing twice would show the pending popups and ready the fight again.
  if (IsClosed()) return;
  ScreenBase::OnClose();
  NoticeMessageScreen::IsWaiting = IsLoading = false;
  GameUIRoots::ShowResponsePopupTips();
  if (isVersus_) EndVersus();
  // Also where the duel has begun while this was still up for the city.
  if (auto fight = GameUIRoots::Get<PVPFightScreen>()) fight->ReadyGame();
}

// ---- Before a duel

void LoadingPanel::ShowVersus(bool show) {
  // Later steps go by this flag: Step, the closing routine and OnClose all treat a duel
  // differently.
  isVersus_ = show;
  control->loadingNormal->SetActive(!show);
  control->loadingPVP->SetActive(show);
  SetAlpha(control->object, show ? 0 : 1);  // the fighters come with their models
}

// Both sounds were started by ShowModels; dropping the models here gives up this screen's hold on
// them.
void LoadingPanel::EndVersus() {
  SoundManager::StopUISound(UISoundID::PVPVSPanel);
  SoundManager::StopUISound(UISoundID::PVPLoadingWait);
  playerLoad_ = enemyLoad_ = nullptr;
}

// Loads one after the other: the own model's callback loads the enemy, whose callback starts
// ShowModels. Only after that does LodadingInit run, so the opener waits for both fighters.
void LoadingPanel::InitPVP() {
  ShowVersus(true);
  auto store = Store();
  // Taken now and kept by the callback, since the room may have changed by the time the own model
  // is there.
  auto opponent = Opponent();
  auto loaded = Action<>(this, [this, opponent] {
    auto& role = *Store()->RoleBaseInfo;
    ShowFighter(control->heroName, control->heroJob, control->heroHead, control->heroCamp, role.name(), role.role_job(),
                role.skill_type(), Store()->MyCamp());
    LoadEnemy(opponent);
  });
  // The fighters get opposite angles, 90 here and -90 for the enemy.
  playerLoad_ =
      PVPLoading(store->RoleJobId(), store->JobSkillType(), control->goRoleParent, nullptr, std::move(loaded), 90);
}

// The other member of the room; without one the stored image.
Shared<Proto::CS::OtherRoleInfoRes> LoadingPanel::Opponent() const {
  // The first member whose UID isn't the own one counts.
  auto store = Store();
  for (auto& [id, player] : GameNetPortal::Instance()->ConnectPlayerDic)
    if (player->UID != store->roleId) return player->mOtherRoleInfoRes;
  return store->curImageInfo;
}

void LoadingPanel::ShowFighter(Handle<Label> name, Handle<Label> job, Handle<Sprite> head, Handle<Sprite> camp,
                               const std::string& roleName, int32 jobId, int32 skillType, int32 campId) {
  auto data = DataManager::Instance();
  name->SetText(roleName);
  job->SetText(data->GetJobName(jobId, skillType) + " " +
               GetUIText(data->GetRoleInitByRoleJob(jobId, skillType)->role_name()));
  head->spriteName = data->GetJobChangeByIDJOB(jobId, skillType)->char_icon();
  PlayerInfoItem::LoadCampIcon(campId, camp, 1);
}

void LoadingPanel::LoadEnemy(Shared<Proto::CS::OtherRoleInfoRes> enemy) {
  if (!enemy) {  // he has gone: the duel ends as soon as it begins
    // ShowModels won't run, so the screen has to become visible and the loading go on from here.
    SetAlpha(control->object, 1);
    return LodadingInit(AppGlobal::nLevelID);
  }
  auto& role = enemy->roleinfo();
  auto loaded = Action<>(this, [this, enemy] {
    auto& role = enemy->roleinfo();
    ShowFighter(control->enemyName, control->enemyJob, control->enemyHead, control->enemyCamp, role.name(),
                role.role_job(), role.skill_type(), role.camp());
    StartRoutine(ShowModels());
  });
  enemyLoad_ = PVPLoading(role.role_job(), role.skill_type(), control->goEnemyParent, enemy, std::move(loaded), -90);
}

// Shows the fighters for three seconds (1 + 2) before the loading itself may begin.
Routine LoadingPanel::ShowModels() {
  control->startEff->SetActive(true);
  SetAlpha(control->object, 1);
  SoundManager::PlayUISound(UISoundID::PVPVSPanel);
  SoundManager::PlayUISound(UISoundID::PVPLoadingWait);
  AWAIT(Seconds(1));
  control->RoleInfoPanel->SetActive(true);
  AWAIT(Seconds(2));
  LodadingInit(AppGlobal::nLevelID);
}

// Null for the other role means the player himself: his own clothes and the blue effect instead of
// the red.
Shared<Show3DRoleModel> LoadingPanel::PVPLoading(int32 job, int32 skillType, Handle<SceneObject> parent,
                                                 Shared<Proto::CS::OtherRoleInfoRes> other, Action<> loaded,
                                                 float angle) {
  auto fashions = Store()->FashionInfo();
  auto clothes = other ? fashions->GetLoadFashionInfo(*other, job, skillType) : fashions->GetMyLoadFashionInfo();
  const char* effect = other ? "PVP_start_role_red_eff" : "PVP_start_role_blue_eff";
  auto model =
      MakeShared<Show3DRoleModel>(parent, control->camera3D, control->texture3d, control->dragObject, 1500, 1024);
  auto greet = [shown = Handle(model.Get()), effect, loaded](Handle<SceneObject> role) {
    // Fills in the name plate and leads on to the next fighter before this one is animated.
    loaded();
    shown->SetAnimCtrl();
    EffectManager::Instance()->PlayEffectTransform(CommonUtil::FindTransform(role, "Bip001 Spine", true), effect, {},
                                                   15, true);
  };
  model->UpdateRoleModel(job, skillType, clothes, {this, greet}, angle);
  return model;
}

// Comes closer while both strike, so that the blow fills the time.
Routine LoadingPanel::CameraMove(float seconds) {
  AWAIT(NextFrame());
  // Stretches or shortens the strike to the given time: a clip of 2 s in 4 s runs at speed 0.5. A
  // missing fighter or a length of 0 is passed over.
  for (auto& fighter : {playerLoad_, enemyLoad_})
    if (const float length = fighter ? fighter->GetCurAnimLength() : 0) fighter->SetAnimSpeed(length / seconds);
  for (float left = seconds; left > 0; left -= Time::deltaTime) {
    // Narrows the view by 4 degrees a second, about 16 over the 4 s of a duel.
    control->camera3D->fieldOfView -= 4 * Time::deltaTime;
    AWAIT(NextFrame());
  }
}

SCREEN(LoadingPanel);
