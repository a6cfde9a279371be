#pragma once
#include <map>
#include <vector>

#include "Forward.h"
#include "core/UIMsg.h"
#include "ui/Screen.h"

class EntityPlayerMain;
class FashionInfoItem;
class FashionInfoManager;
class FashionScreenControl;
class FashionTypeButtonItem;
class RenderTexture;
struct FashionInfo;
struct FashionTryOnInfo;
struct LoadFashionInfo;

enum class FashionShowType : int32 { Self, OtherPlayer, Monster };

// The wardrobe: one's own, or what somebody else wears. Pieces are tried on by a figure of the role; what that wears
// says nothing about what the role does.
//
// Jobs are given by their own ids: a style of a job counts as one.
class FashionScreen final : public Screen<FashionScreenControl> {
 public:
  FashionShowType showType = FashionShowType::Self;
  int32 roleId = 0, skillType = 0;  // job and style
  Shared<LoadFashionInfo> otherFashionInfo;

  // To show another player's fashions: called before the screen has loaded.
  void SetRoleFashionInfo(FashionShowType type, int32 job, int32 style, Shared<LoadFashionInfo> fashion) {
    showType = type;
    roleId = job;
    skillType = style;
    otherFashionInfo = fashion;
  }
  void RefreshItemFashionList();
  void TakeRecords();  // something has come while the page stands

  void OnLoadSuccess() override;
  void OnClose() override;
  void FitScreen() override;

  // ---- The list
  Shared<FashionInfo> selectFashion;                        // absent: none
  std::vector<Shared<FashionInfo>> tempInfoList;            // all, in order
  std::vector<Shared<FashionInfo>> currentShowFashionList;  // those that pass the filters
  std::vector<Handle<FashionTypeButtonItem>> fashionTypeButtonItemList;
  Handle<FashionInfoItem> GetFashionInfoItem(int32 dataId) const;  // its cell, if it is in view

  // ---- The figure
  using Piece = Shared<FashionTryOnInfo>;
  std::map<std::pair<int32, int32>, Piece> defaultWeaponDic;  // by job and state
  std::vector<Piece> wearFashionList;                         // on the figure, but for its clothes
  std::vector<Piece> fashionClothList;                        // clothes are figures of their own, ...
  Piece defaultCloth, curPreviewCloth;                        // ... as is the one without any
  Piece curModel;                                             // the one that is seen
  Piece showWeapon;
  int32 currentStatus = 1;  // the state in which it stands
  int32 CurOnlyJobId() const { return curOnlyJobId; }
  Handle<SceneObject> GoModel() const;

 private:
  static constexpr const char* kLoadWait = "FashionLoadWait";  // covers the screen while a figure or a piece loads
  Ptr<FashionInfoManager> TempFashionInfo() const;
  bool IsOwn() const { return showType == FashionShowType::Self; }

  void SetUp();
  void BindButtons();
  void InitJobButtons();
  void HideOwnActions();
  void OnClickJob(Handle<SceneObject> button);

  // ---- The chosen fashion
  void OnSelect(const Message<UIMsg>& message);
  void Select(Shared<FashionInfo> fashion);
  bool AsksToTakeOff(int32 type, Shared<FashionInfo> fashion);  // is anything of that type in its way?
  void ClearSelection();
  bool IsWorn(const FashionInfo& fashion) const;
  void ShowDetails(const FashionInfo& fashion);
  void ShowActions(const FashionInfo& fashion);
  void ClearDetails();
  void OnClickBuy();
  void ShowPrices();
  void OnBuy(const Message<UIMsg>& message);
  bool TakeRecord(int32 recordId);  // is it in the list?
  void OnClickPutOn();
  void OnClickPutOff();
  void OnDressupChange(const Message<UIMsg>& message);
  void OnClickGuide();

  void OnClickPreview();
  void OnClickCancelPreview();
  void ShowFigureAlone(bool isAlone);
  void SetComponentForPCVersion();

  // ---- The list
  void InitLocalFashionInfoList();
  void InitOtherRoleFashionInfoList();
  Shared<FashionInfo> NewEntry(Ptr<Data::FashionInfo> row);
  void SortFashionInfoList();
  std::vector<Shared<FashionInfo>> GetFashionInfoList(const Data::FashionType& type) const;
  void UpdateFashionGrid();
  void OnInitializeItem(Handle<SceneObject> go, int32 wrapIndex, int32 realIndex);
  void MarkSelection();
  void OnSCDrag();
  void InitFashionTypeBtnList();
  void ShowFirstType();
  void UpdateBtnRedPoint();
  void OnTypeSelect(const Message<UIMsg>& message);
  void OnQualitySelect(const Message<UIMsg>& message);
  void OnIsHaveSelect(const Message<UIMsg>& message);
  void OnRedPointRefresh(const Message<UIMsg>& message);

  // ---- The figure
  void UpdateCurrentJob(int32 style);
  void LoadPlayerModel(bool isBare);
  Shared<LoadFashionInfo> RoleFashion() const;
  void OnModelLoad(Handle<SceneObject> figure, int32 style);
  void OnLoadFailed();
  void FollowPage();
  void PutOnStage(Handle<SceneObject> figure);
  void UpdateCurrenModel(Piece record);
  void LoadDefaultWeapon();
  void OnDefaultWeaponLoad(const std::vector<Piece>& weapons);
  void OnFashionWeaponLoad(const std::vector<Piece>& weapons);
  Piece WornWeapon() const;
  void CheckWeapons();
  Piece DefaultWeapon() const;  // in the present state; absent: none
  void HoldWeapon(Piece weapon);
  void TakeParts(const std::vector<Piece>& parts);
  Handle<SceneObject> GetActiveHelmet() const;  // or the figure itself
  void UpdatePlayerFashion();
  Piece ClothOf(int32 fashionId) const;
  Piece GetFashionInfo(int32 fashionId) const;
  void TryOnFashion(Shared<FashionInfo> fashion);
  void OnTryOnLoad(Piece piece);
  void OnJobClothLoad(Piece piece);
  Piece TakeCloth(Piece piece);
  void OnClickReset();
  void OnDragModel(Vector2 delta);
  void MoveCameraFor(const std::string& cameraInfo);
  Routine MoveCamera(Vector3 place, Quaternion rotation);

  int32 selectQuality = 0;  // 0: all
  bool isHave = false;      // only what one has
  Handle<FashionTypeButtonItem> selectType;
  Shared<FashionInfo> defaultCheck;  // to be selected at first
  float sumHeight = 0;               // of the list

  Handle<EntityPlayerMain> tempPlayerMain;  // only puts figures together
  Handle<SceneObject> FashionRoleModel;     // holds them
  Quaternion roleQuater;                    // as the player has turned the figure
  int32 curOnlyJobId = 0, curSkillType = 0;
  bool isFirstLoad = true;
  int32 weaponLoads =
      4;  // lists on their way: the usual ones of three styles, and those of the role; below 0: all done
  Handle<RenderTexture> renderTx;
  Handle<RoutineRun> cameraCoroutine;
  Handle<SceneObject> curJobBtn;
  bool isPutOn = false;  // the last request
};
