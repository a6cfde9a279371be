#pragma once
#include <vector>

#include "Forward.h"
#include "engine/scene/Component.h"

class CenterOnChild;
class DragScroll;
class Grid;
class LoadImageController;
class Texture;
class TextureWidget;
class WrapList;
enum class UIMsg : int32;
template <class T>
struct Message;

// Pictures of what goes on, which the server names. Three slots show them in an endless strip that turns by itself.
class MainCityScroll final : public Component {
 public:
  Handle<Grid> gridPicList, gridIndex;
  Handle<SceneObject> pointTemplate;           // to copy from; its "GoSelect" marks the picture that is seen
  std::vector<Handle<TextureWidget>> picList;  // in the middle, the next, the one before
  Handle<CenterOnChild> uICenterOnChild;
  Handle<WrapList> wrapContent;
  Handle<DragScroll> dragScroll;
  float scrollInterval = 5;  // s

  void Init();
  void InitPicList(const Map<int32, Handle<Texture>>& pictures, const Proto::CS::ResActivityScrollList& list);
  static int32 GetIndex(int32 realIndex, int32 count);  // of the banner that a place in the strip shows

  void OnDestroy() override;
  void Fields(FieldList& f) override;

 private:
  void InitEventListener();
  void OnMsgActivityScrollList(const Message<UIMsg>& message);
  Routine CheckPicLoadSuccess();
  void UpdateCurrentPoint(int32 selectIndex);
  Routine ScrollPicList();
  void OnInitializeItem(Handle<SceneObject> slot, int32 wrapIndex, int32 realIndex);
  void OnCenterCallback(Handle<SceneObject> slot);
  void OnPressBtnPic(Handle<SceneObject> area, bool isPress);
  void OnClickBtnPic();
  void Turn(bool on);

  Shared<Proto::CS::ResActivityScrollList> info;
  std::vector<Shared<LoadImageController>> loaders_;
  Map<int32, Handle<Texture>> picTXDic;                        // by banner
  std::vector<Shared<Proto::CS::ScrollItemInfo>> picInfoList;  // the weightiest first
  std::vector<Handle<SceneObject>> pointItemList;
  int32 currentIndex = 0;
  Handle<SceneObject> currentPoint;
  Handle<RoutineRun> scrollCoroutine, checkLoad;
};
