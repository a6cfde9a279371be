#pragma once
#include <unordered_set>
#include <vector>

#include "Forward.h"
#include "engine/scene/Component.h"

class Label;
class Sprite;
class SpriteRenderer;
class TextMesh;
class TextureWidget;

// One of these marks: its row, and what the server says of it; without that the role doesn't own it.
template <class Row, class Record>
struct HeadIconVo {
  Ptr<Row> tData;
  Shared<Record> nData;
  int32 Id() const;
};
using HeadshotVo = HeadIconVo<Data::Headshot, Proto::CS::NetHeadshot>;
using HeadframeVo = HeadIconVo<Data::Headframes, Proto::CS::NetHeadframes>;
using TitleVo = HeadIconVo<Data::Title, Proto::CS::NetTitle>;

// What players show beside their names: a headshot, a frame around it and a title. Kept is what this role wears and
// owns, and what others wear. An id of 0 stands for the headshot of the job, the first frame and no title.
class HeadIconInfo {
 public:
  // --- This role's
  Shared<HeadshotVo> EquipHeadshot;
  Shared<HeadframeVo> EquipHeadframe;
  Shared<TitleVo> EquipTitle;
  int32 EquipHeadshotId() const;
  int32 EquipHeadframeId() const;
  int32 EquipTitleId() const;
  Proto::Com::HeadIconNetInfo AsOthersSeeIt() const;
  Shared<Proto::CS::OpenHeadIconInfoPanelRes> HeadIconInfoRes;  // all that it owns

  void HandleGetEquipIconRes(Shared<Proto::CS::GetEquipHeadIconRes> reply);
  void HandleOpenHeadIconInfoPanelRes(Shared<Proto::CS::OpenHeadIconInfoPanelRes> reply);  // opens its screen
  void SetEquipHeadshotInfo(const Proto::CS::NetHeadshot& headshot);
  void SetEquipHeadframeInfo(const Proto::CS::NetHeadframes& headframe);
  void SetEquipTitleInfo(const Proto::CS::NetTitle& title, bool isRemove);
  void SetDefaultHeadshot();
  void SetDefaultHeadframes();
  void SetDefaultTitle() { EquipTitle = nullptr; }
  void ClearData();

  static bool IsDefaultHeadshot(int32 id);
  static bool IsDefaultHeadframe(int32 id);
  bool IsEquipHeadshot(int32 id) const { return EquipHeadshot && EquipHeadshotId() == id; }
  bool IsEquipHeadframes(int32 id) const { return EquipHeadframe && EquipHeadframeId() == id; }
  bool IsEquipTitle(int32 id) const { return EquipTitle && EquipTitleId() == id; }
  static bool IsUseHeadshot(int32 id);  // this role's job may wear it
  static bool ContainsTitleById(int32 id);
  static bool ContainsTitleBg(int32 id);

  // --- Drawn from atlases. Title: its label may scroll; the size is that of its picture beside the words.
  static void SetSelfHeadshotIcon(Handle<Sprite> sprite);
  static void SetHeadshotIcon(Handle<Sprite> sprite, int32 id, int32 job, int32 skillType);
  static void SetHeadshotIcon(Handle<Sprite> sprite, Ptr<Data::Headshot> row);
  static void SetSelfHeadframesIcon(Handle<Sprite> frame) { SetSelfHeadframesIconWithLv(frame, nullptr); }
  static void SetSelfHeadframesIconWithLv(Handle<Sprite> frame, Handle<Sprite> levelFrame);
  static void SetHeadframesIcon(Handle<Sprite> frame, int32 id) { SetHeadframesIconWithLv(frame, id, nullptr); }
  static void SetHeadframesIcon(Handle<Sprite> frame, Ptr<Data::Headframes> row) {
    SetHeadframesIconWithLv(frame, row, nullptr);
  }
  static void SetHeadframesIconWithLv(Handle<Sprite> frame, int32 id, Handle<Sprite> levelFrame);
  static void SetHeadframesIconWithLv(Handle<Sprite> frame, Ptr<Data::Headframes> row, Handle<Sprite> levelFrame);
  static void SetSelfTitleIcon(Handle<Sprite> sprite, Handle<Label> label, bool isMoving, float size);
  static void SetTitleIcon(Handle<Sprite> sprite, Handle<Label> label, int32 id, bool isMoving, float size);

  // --- Large pictures
  static void SetSelfHeadshotTexture(Handle<TextureWidget> texture);
  static void SetHeadshotTexture(Handle<TextureWidget> texture, int32 id, int32 job, int32 skillType);
  static void SetHeadshotTexture(Handle<TextureWidget> texture, Ptr<Data::Headshot> row);
  static void SetSelfHeadsframsTexture(Handle<TextureWidget> frame) { SetSelfHeadsframsTextureWithLv(frame, nullptr); }
  static void SetSelfHeadsframsTextureWithLv(Handle<TextureWidget> frame, Handle<TextureWidget> levelFrame);
  static void SetHeadframesTexture(Handle<TextureWidget> frame, int32 id) {
    SetHeadsframsTextureWithLv(frame, id, nullptr);
  }
  static void SetHeadframesTexture(Handle<TextureWidget> frame, Ptr<Data::Headframes> row) {
    SetHeadsframsTextureWithLv(frame, row, nullptr);
  }
  static void SetHeadsframsTextureWithLv(Handle<TextureWidget> frame, int32 id, Handle<TextureWidget> levelFrame);
  static void SetHeadsframsTextureWithLv(Handle<TextureWidget> frame, Ptr<Data::Headframes> row,
                                         Handle<TextureWidget> levelFrame);

  // --- Over heads in the scene
  static void SetSelfTitleMesh(Handle<SpriteRenderer> sprite, Handle<TextMesh> mesh);
  static void SetTitleMesh(Handle<SpriteRenderer> sprite, Handle<TextMesh> mesh, int32 id);

  // --- Of other players, out of a reply
  static void SetHeadIconByHeadIconNetInfo(Handle<Sprite> headshot, Handle<Sprite> frame, Handle<Sprite> levelFrame,
                                           const Proto::Com::HeadIconNetInfo& info, int32 job, int32 skillType);
  static void SetTitleNetInfo(Handle<Sprite> sprite, Handle<Label> label, const Proto::Com::HeadIconNetInfo& info,
                              bool isMoving);

  // --- Of players of whom only the role is known. With isSendReq the server is asked, once; until it has answered the
  // widget keeps what it shows. HeadIcon_UpdateNetPlayerInfo then says that it can be drawn again.
  static void SetNetPlayerHeadshot(uint64 role, Handle<Sprite> sprite, int32 job, int32 skillType, bool isSendReq);
  static void SetNetPlayerHeadframe(uint64 role, Handle<Sprite> frame, bool isSendReq) {
    SetNetPlayerHeadframeWithLv(role, frame, nullptr, isSendReq);
  }
  static void SetNetPlayerHeadframeWithLv(uint64 role, Handle<Sprite> frame, Handle<Sprite> levelFrame, bool isSendReq);
  static void SetNetPlayerTitle(uint64 role, Handle<Label> label, Handle<Sprite> sprite, bool isSendReq);
  static void SetNetPlayerTitleMesh(uint64 role, Handle<SpriteRenderer> sprite, Handle<TextMesh> mesh, bool isSendReq);
  void SendNetPlayersHeadIconInfo(const std::vector<uint64>& roles);  // whoever isn't known yet
  bool ContainsNetPlayerInfo(uint64 role) const { return netPlayerHeadInfoDic.contains(role); }
  void HandleNetPlayerGetHeadIconInfo(Shared<Proto::CS::GetHeadIconInfoRes> reply);

 private:
  Shared<Proto::Com::HeadIconNetInfo> Of(uint64 role, bool isSendReq);
  Map<uint64, Shared<Proto::Com::HeadIconNetInfo>> netPlayerHeadInfoDic;
  std::unordered_set<uint64> sendPlayerIdMsgSet;  // asked for
};
