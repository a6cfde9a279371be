/*
 * Holds the marks the player's own role wears and a cache of those other roles wear, and draws
 * both onto UI sprites, large textures and scene text. Server replies fill this state through the
 * Handle methods, which have to run before the drawing methods find anything to show. The static
 * setters narrow step by step: a role becomes a net record, an id becomes a table row, and the row
 * overload passes a picture name to a shared helper. Pictures may arrive later than the call, so
 * layout that depends on their size waits in a callback. When a lookup fails, an error is usually
 * logged and the widget is left as it was.
 */
#include "features/friends/HeadIconInfo.h"

#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "content/ResourceManager.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "cs/cs_head_icon.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_headframes.pb.h"
#include "data/data_headshot.pb.h"
#include "data/data_title.pb.h"
#include "engine/render/Material.h"
#include "engine/render/Renderer.h"
#include "engine/render/Texture.h"
#include "engine/ui/Widgets.h"
#include "net/MapOf.h"
#include "net/NetDataMgr.h"
#include "net/send/HeadIcons.h"
#include "ui/GameUIRoots.h"
#include "ui/Pictures.h"
#include "ui/SmallWords.h"
#include "ui/widgets/CaptionTween.h"

using namespace Proto::CS;
using Proto::Com::HeadIconNetInfo;

class HeadIconSettingsScreen;

namespace {

// Frame put on when the server gives id 0 or when the worn frame isn't among the owned ones.
// IsDefaultHeadframe compares against the same id.
constexpr int32 kFirstFrame = 300001;
// Height of a title's picture as a multiple of its label's scaled height, for titles of other
// players and for the own title drawn by role.
constexpr float kTitleSize = 2.2f;

int32 IdOf(Data::Headshot& row) { return row.headshot_id(); }
int32 IdOf(Data::Headframes& row) { return row.headframes_id(); }
int32 IdOf(Data::Title& row) { return row.title_id(); }

// A plain sum: job 10 with skill type 2 gives headshot 10012. IsUseHeadshot compares
// role_exclusive with the same sum without the 10000.
int32 GetDefaultJobHeadshot(int32 job, int32 skillType) { return job + skillType + 10000; }
const Proto::Com::RoleInfo& Self() { return *Store()->RoleBaseInfo; }
int32 SelfDefault() { return GetDefaultJobHeadshot(Self().role_job(), Self().skill_type()); }

template <class Vo>
int32 IdOf(const Shared<Vo>& worn) {
  // Nothing worn counts as id 0, the same value that Id() gives for a mark without a row.
  return worn ? worn->Id() : 0;
}
template <class Vo, class Row, class Record>
Shared<Vo> Worn(Ptr<Row> row, const Record& record) {
  // The record is copied, so the worn mark doesn't depend on the reply it came from staying alive.
  // The row is kept as a pointer into the table.
  return MakeShared<Vo>(Vo{row, MakeShared<Record>(record)});
}
template <class Record>
Record ForEver(int32 id) {
  Record record;
  record.set_id(id);
  // An active time of -1 marks something that doesn't run out; the settings screen shows it as
  // permanent. The time of getting it stays unset.
  record.set_active_time(-1);
  return record;
}
template <class Entries>
bool Owns(const Entries& entries, int32 id) {
  // Entries are scanned one by one for their key. An empty list owns nothing, so the caller then
  // falls back to a default.
  return std::ranges::any_of(entries, [&](auto& entry) { return entry.key() == id; });
}

// "name" out of the sprite's own atlas, or "atlas,name".
void ShowPicture(Handle<Sprite> sprite, const std::string& picture, const std::string& ending = "",
                 Action<> done = nullptr) {
  // "gold" with the ending "_LvFrame" becomes "gold_LvFrame" in the atlas the sprite already has;
  // "frames,gold" takes the same name out of the atlas "frames". The callers turn away an empty
  // picture beforehand, since parts[0] is read here.
  auto parts = Split(picture, ',');
  const std::string name = parts[parts.size() > 1 ? 1 : 0] + ending;
  // Loading is skipped if the sprite already uses the named atlas. In that case done runs before
  // this function returns; otherwise it is handed to the loader. A caller must therefore cope with
  // both timings.
  if (parts.size() > 1 && !(sprite->atlas && sprite->atlas->object->name == parts[0]))
    return CommonUtil::LoadSprite("Prefab/Atlas/$Icon/" + parts[0] + ".prefab", name, sprite, done);
  sprite->spriteName = name;
  done();
}

void ShowTexture(Handle<TextureWidget> widget, const std::string& file) {
  // The widget may be gone by the time the texture arrives, so both are checked in the callback. A
  // failed load leaves the previous texture in place.
  auto loaded = [widget](Shared<ResLoadParams>, Handle<Object> texture) {
    if (widget && texture) widget->mainTexture = texture.As<Texture>();
  };
  ResourceManager::Instance()->LoadTexture("Prefab/UI/$HeadIcon/" + file, ResLoadDelegate(loaded));
}

Ptr<Data::Headshot> HeadshotOf(int32 id, int32 job, int32 skillType) {
  // The job and skill type matter for id 0 alone and must be those of the role being drawn, which
  // needn't be the own one. A missing row is logged here, so callers can skip a null result
  // without a message of their own.
  if (id == 0) id = GetDefaultJobHeadshot(job, skillType);
  auto row = DataManager::Instance()->GetHeadshot(id);
  if (!row) Console::Error("There is no headshot " + std::to_string(id));
  return row;
}
Ptr<Data::Headframes> HeadframeOf(int32 id) {
  auto row = DataManager::Instance()->GetHeadframes(id);
  if (!row) Console::Error("There is no headframe " + std::to_string(id));
  return row;
}

// ---- Titles

std::optional<Color> ColorOf(int32 quality) {
  static constexpr uint8 colors[][3] = {{255, 255, 255}, {84, 184, 106}, {71, 156, 205},
                                        {146, 61, 226},  {222, 132, 52}, {232, 47, 33}};
  // Qualities count from 1 while the array counts from 0: quality 4 reads colors[3], which is 146,
  // 61, 226. Anything outside 1 to 6 gives no colour, and the callers then keep the one the text
  // has.
  if (quality < 1 || quality > 6) return std::nullopt;
  auto& color = colors[quality - 1];
  return Color{color[0] / 255.f, color[1] / 255.f, color[2] / 255.f, 1};
}

// The words stand beside the picture: on its left, on its right or in its middle, as it is pivoted.
void ResetTitleIconPosition(Sprite& sprite, Label& label, bool hasPicture) {
  // Climbs from the label to the ancestor that hangs directly under the sprite, so that whatever
  // is grouped with the label moves along. If the label isn't below the sprite, the climb ends at
  // null and nothing is moved.
  Handle<SceneObject> words = label.object;
  while (words && words->Parent() != sprite.object) words = words->Parent();
  if (!words) return;
  const float side = 0.5f - PlaceOf(sprite.pivot).x;  // 0.5 when it stands on its left edge
  // For a sprite 100 wide standing on its left edge, side is 0.5: the words go to x = 50 with a
  // picture and to x = 25 without one. Where side is 0 they stay at x = 0 whatever the width.
  words->localPosition = {side * static_cast<float>(sprite.Width()) * (hasPicture ? 1 : 0.5f), 0, 0};
}

void SetTitleIconAdaptSize(Sprite& sprite, Label& label, float size) {
  // The aspect is freed first so that MakePixelPerfect can set both sides to the picture's own
  // size; a ratio left from an earlier picture would distort the measurement. Only then is the
  // ratio taken and tied to the height. A picture of 120 by 40 gives a ratio of 3; with a label
  // height of 20, a scale of 1 and a size of 2.5 it becomes 50 high and thus 150 wide. The max
  // keeps a height of 0 from dividing.
  sprite.aspectMode = AspectMode::Free;
  sprite.MakePixelPerfect();
  sprite.aspectRatio = static_cast<float>(sprite.Width()) / static_cast<float>(std::max(sprite.Height(), 1));
  sprite.aspectMode = AspectMode::BasedOnHeight;
  sprite.SetHeight(ToInt(static_cast<float>(label.Height()) * label.object->localScale.x * size));
}

void ShowTitle(Handle<Sprite> sprite, Handle<Label> label, int32 id, Ptr<Data::Title> row, bool isMoving, float size) {
  if (!sprite || !label) return Console::Error("A title has no sprite or no label");
  // Id 0 without a row is the normal case of wearing no title and is hidden quietly. Another id
  // without a row is hidden too, but logged.
  if (id != 0 && !row) Console::Error("There is no title " + std::to_string(id));
  Show(sprite, static_cast<bool>(row));
  Show(label, static_cast<bool>(row));
  if (!row) return;
  label->SetText(GetUIText(row->title_name()));
  // With a quality that has no colour, the label keeps its current one.
  if (auto color = ColorOf(row->title_quality())) label->color = *color;

  const bool hasPicture = !row->title_pic().empty();
  // Put off until the picture is set, because its size can't be measured before. Everything is
  // captured by value, as the callback may outlive this call, and the widgets are checked again
  // for the same reason.
  auto place = [=] {
    if (!sprite || !label) return;
    if (hasPicture) SetTitleIconAdaptSize(*sprite, *label, size);
    ResetTitleIconPosition(*sprite, *label, hasPicture);
    auto above = label->object->Parent();
    // Comes after the positioning, since it hands the label to the caption in its final place. A
    // title without a picture passes false even if isMoving was asked for.
    if (auto caption = above ? above->Get<CaptionTween>() : nullptr) caption->Init(label, hasPicture && isMoving);
  };
  if (hasPicture) return ShowPicture(sprite, row->title_pic(), "", place);
  // Without a picture the sprite serves as an empty box as wide as the words. The ratio is read
  // before the width changes, so the height follows in the old proportion, and clearing the name
  // drops a picture left by an earlier title. The label's text must already be set, as its width
  // is used here.
  sprite->aspectRatio = static_cast<float>(sprite->Width()) / static_cast<float>(std::max(sprite->Height(), 1));
  sprite->aspectMode = AspectMode::BasedOnWidth;
  sprite->SetWidth(label->Width());
  sprite->spriteName.clear();
  place();
}

}  // namespace

template <class Row, class Record>
int32 HeadIconVo<Row, Record>::Id() const {
  // A mark without a row reports 0, so callers can compare ids without checking the row first.
  return tData ? IdOf(*tData) : 0;
}
// Id() is defined in this source and not in the header, so these instantiations are what other
// sources link against. A further kind of mark needs its own line here.
template struct HeadIconVo<Data::Headshot, NetHeadshot>;
template struct HeadIconVo<Data::Headframes, NetHeadframes>;
template struct HeadIconVo<Data::Title, NetTitle>;

// ---- What this role wears

int32 HeadIconInfo::EquipHeadshotId() const { return IdOf(EquipHeadshot); }
int32 HeadIconInfo::EquipHeadframeId() const { return IdOf(EquipHeadframe); }
int32 HeadIconInfo::EquipTitleId() const { return IdOf(EquipTitle); }
// Builds the same message that is cached for other roles, so the own look can pass through the
// same drawing methods. A default headshot or frame goes in under its real id; 0 appears where
// nothing is worn.
Proto::Com::HeadIconNetInfo HeadIconInfo::AsOthersSeeIt() const {
  Proto::Com::HeadIconNetInfo look;
  look.set_headshot_id(EquipHeadshotId());
  look.set_headframes_id(EquipHeadframeId());
  look.set_title_id(EquipTitleId());
  return look;
}

void HeadIconInfo::HandleGetEquipIconRes(Shared<GetEquipHeadIconRes> reply) {
  // Clearing comes first because the headshot and frame setters leave the old value alone when the
  // table lacks the new id. It also empties the cache of other roles and the record of pending
  // requests, so those roles can be asked for anew.
  ClearData();
  SetEquipHeadshotInfo(reply->equip_head_host());
  SetEquipHeadframeInfo(reply->equip_head_frames());
  SetEquipTitleInfo(reply->equip_title(), true);
}

void HeadIconInfo::HandleOpenHeadIconInfoPanelRes(Shared<OpenHeadIconInfoPanelRes> reply) {
  HeadIconInfoRes = reply;
  // A mark that isn't in the owned lists, such as one that has run out, is swapped for its
  // default. This has to happen before the screen opens, because its items read what is worn while
  // they are being filled. The change is local; nothing is sent.
  if (!Owns(reply->head_host_list(), EquipHeadshotId())) SetDefaultHeadshot();
  if (!Owns(reply->head_frames_list(), EquipHeadframeId())) SetDefaultHeadframes();
  if (!Owns(reply->title_list(), EquipTitleId())) SetDefaultTitle();
  GameUIRoots::Open<HeadIconSettingsScreen>();
}

void HeadIconInfo::SetEquipHeadshotInfo(const NetHeadshot& headshot) {
  // Id 0 puts on the default. An id the table doesn't know changes nothing, so the mark worn
  // before stays; frames follow the same rule.
  if (headshot.id() == 0) return SetDefaultHeadshot();
  if (auto row = DataManager::Instance()->GetHeadshot(headshot.id())) EquipHeadshot = Worn<HeadshotVo>(row, headshot);
}
void HeadIconInfo::SetEquipHeadframeInfo(const NetHeadframes& headframe) {
  if (headframe.id() == 0) return SetDefaultHeadframes();
  if (auto row = DataManager::Instance()->GetHeadframes(headframe.id()))
    EquipHeadframe = Worn<HeadframeVo>(row, headframe);
}
void HeadIconInfo::SetEquipTitleInfo(const NetTitle& title, bool isRemove) {
  if (title.id() == 0) {
    // With isRemove false, id 0 is ignored and the current title stays. An unknown id, in contrast
    // to headshots and frames, takes the title off.
    if (isRemove) EquipTitle = nullptr;
    return;
  }
  auto row = DataManager::Instance()->GetTitle(title.id());
  EquipTitle = row ? Worn<TitleVo>(row, title) : nullptr;
}

void HeadIconInfo::SetDefaultHeadshot() {
  // The id depends on the own job and skill type, so RoleBaseInfo has to be there already. If the
  // table lacks the row, the worn headshot is left as it is.
  const int32 id = SelfDefault();
  if (auto row = DataManager::Instance()->GetHeadshot(id))
    EquipHeadshot = Worn<HeadshotVo>(row, ForEver<NetHeadshot>(id));
  else
    Console::Error("The table lacks the first headshot of a job: " + std::to_string(id));
}
void HeadIconInfo::SetDefaultHeadframes() {
  if (auto row = DataManager::Instance()->GetHeadframes(kFirstFrame))
    EquipHeadframe = Worn<HeadframeVo>(row, ForEver<NetHeadframes>(kFirstFrame));
  else
    Console::Error("The table lacks the first headframe: " + std::to_string(kFirstFrame));
}

// HeadIconInfoRes isn't touched, so the owned lists remain until the next panel reply replaces
// them.
void HeadIconInfo::ClearData() {
  EquipHeadshot = nullptr;
  EquipHeadframe = nullptr;
  EquipTitle = nullptr;
  netPlayerHeadInfoDic.clear();
  sendPlayerIdMsgSet.clear();
}

bool HeadIconInfo::IsDefaultHeadshot(int32 id) { return id == SelfDefault(); }
bool HeadIconInfo::IsDefaultHeadframe(int32 id) { return id == kFirstFrame; }
bool HeadIconInfo::IsUseHeadshot(int32 id) {
  auto row = DataManager::Instance()->GetHeadshot(id);
  // An exclusive value of 0 means that any role may wear it. Otherwise it must equal job plus
  // skill type: 12 fits job 10 with skill type 2. An unknown id can't be worn.
  return row && (row->role_exclusive() == 0 || row->role_exclusive() == Self().role_job() + Self().skill_type());
}
bool HeadIconInfo::ContainsTitleById(int32 id) { return id != 0 && DataManager::Instance()->GetTitle(id); }
bool HeadIconInfo::ContainsTitleBg(int32 id) {
  // The first check rules out id 0 and missing rows, which makes it possible to dereference the
  // row in the second.
  return ContainsTitleById(id) && !DataManager::Instance()->GetTitle(id)->title_pic().empty();
}

// ---- Headshots

void HeadIconInfo::SetHeadshotIcon(Handle<Sprite> sprite, Ptr<Data::Headshot> row) {
  if (!row) return Console::Error("There is no headshot to show");
  if (!sprite) return Console::Error("A headshot has no sprite");
  if (row->headshot_pic().empty()) return Console::Error("A headshot has no picture");
  ShowPicture(sprite, row->headshot_pic());
}
void HeadIconInfo::SetHeadshotIcon(Handle<Sprite> sprite, int32 id, int32 job, int32 skillType) {
  if (!sprite) return Console::Error("A headshot has no sprite");
  // A null row has already been logged by HeadshotOf, so nothing more is said here.
  if (auto row = HeadshotOf(id, job, skillType)) SetHeadshotIcon(sprite, row);
}
void HeadIconInfo::SetSelfHeadshotIcon(Handle<Sprite> sprite) {
  auto worn = Store()->HeadIconInfo()->EquipHeadshot;
  // If nothing is worn, null goes on to the row overload, which logs it and leaves the sprite
  // alone. No default is drawn in its place.
  SetHeadshotIcon(sprite, worn ? worn->tData : nullptr);
}

void HeadIconInfo::SetHeadshotTexture(Handle<TextureWidget> texture, Ptr<Data::Headshot> row) {
  if (!row) return Console::Error("There is no headshot to show");
  if (!texture) return Console::Error("A headshot has no texture widget");
  if (row->headshot_hd_pic().empty()) return Console::Error("A headshot has no large picture");
  // The table's name is used as the complete file name, whereas for frames the ending is added in
  // code.
  ShowTexture(texture, row->headshot_hd_pic());
}
void HeadIconInfo::SetHeadshotTexture(Handle<TextureWidget> texture, int32 id, int32 job, int32 skillType) {
  if (!texture) return Console::Error("A headshot has no texture widget");
  if (auto row = HeadshotOf(id, job, skillType)) SetHeadshotTexture(texture, row);
}
void HeadIconInfo::SetSelfHeadshotTexture(Handle<TextureWidget> texture) {
  auto worn = Store()->HeadIconInfo()->EquipHeadshot;
  SetHeadshotTexture(texture, worn ? worn->tData : nullptr);
}

// ---- Headframes

void HeadIconInfo::SetHeadframesIconWithLv(Handle<Sprite> frame, Ptr<Data::Headframes> row, Handle<Sprite> levelFrame) {
  if (!row) return Console::Error("There is no headframe to show");
  if (!frame) return Console::Error("A headframe has no sprite");
  if (row->headframes_pic().empty()) return Console::Error("A headframe has no picture");
  ShowPicture(frame, row->headframes_pic());
  // The level frame is a second picture from the same atlas as the frame, found by its suffix. It
  // is optional: passing null draws the frame alone.
  if (levelFrame) ShowPicture(levelFrame, row->headframes_pic(), "_LvFrame");
}
void HeadIconInfo::SetHeadframesIconWithLv(Handle<Sprite> frame, int32 id, Handle<Sprite> levelFrame) {
  if (!frame) return Console::Error("A headframe has no sprite");
  // Id 0 is replaced before the lookup, because HeadframeOf takes ids as they are.
  if (auto row = HeadframeOf(id ? id : kFirstFrame)) SetHeadframesIconWithLv(frame, row, levelFrame);
}
void HeadIconInfo::SetSelfHeadframesIconWithLv(Handle<Sprite> frame, Handle<Sprite> levelFrame) {
  auto worn = Store()->HeadIconInfo()->EquipHeadframe;
  SetHeadframesIconWithLv(frame, worn ? worn->tData : nullptr, levelFrame);
}

void HeadIconInfo::SetHeadsframsTextureWithLv(Handle<TextureWidget> frame, Ptr<Data::Headframes> row,
                                              Handle<TextureWidget> levelFrame) {
  if (!row) return Console::Error("There is no headframe to show");
  if (!frame) return Console::Error("A headframe has no texture widget");
  if (row->headframes_hd_pic().empty()) return Console::Error("A headframe has no large picture");
  // A table name "gold" loads "gold.png" for the frame and "gold_LvFrame.png" for the level.
  ShowTexture(frame, row->headframes_hd_pic() + ".png");
  if (levelFrame) ShowTexture(levelFrame, row->headframes_hd_pic() + "_LvFrame.png");
}
void HeadIconInfo::SetHeadsframsTextureWithLv(Handle<TextureWidget> frame, int32 id, Handle<TextureWidget> levelFrame) {
  if (!frame) return Console::Error("A headframe has no texture widget");
  if (auto row = HeadframeOf(id)) SetHeadsframsTextureWithLv(frame, row, levelFrame);
}
void HeadIconInfo::SetSelfHeadsframsTextureWithLv(Handle<TextureWidget> frame, Handle<TextureWidget> levelFrame) {
  auto worn = Store()->HeadIconInfo()->EquipHeadframe;
  SetHeadsframsTextureWithLv(frame, worn ? worn->tData : nullptr, levelFrame);
}

// ---- Titles

void HeadIconInfo::SetTitleIcon(Handle<Sprite> sprite, Handle<Label> label, int32 id, bool isMoving, float size) {
  // Id 0 skips the lookup and passes null, which ShowTitle takes as having no title.
  ShowTitle(sprite, label, id, id ? DataManager::Instance()->GetTitle(id) : nullptr, isMoving, size);
}
void HeadIconInfo::SetSelfTitleIcon(Handle<Sprite> sprite, Handle<Label> label, bool isMoving, float size) {
  SetTitleIcon(sprite, label, Store()->HeadIconInfo()->EquipTitleId(), isMoving, size);
}

void HeadIconInfo::SetTitleMesh(Handle<SpriteRenderer> sprite, Handle<TextMesh> mesh, int32 id) {
  if (!sprite || !mesh) return Console::Error("A title in the scene has no picture or no text");
  auto row = id ? DataManager::Instance()->GetTitle(id) : nullptr;
  if (id && !row) Console::Error("There is no title " + std::to_string(id));
  Show(sprite, static_cast<bool>(row));
  Show(mesh, static_cast<bool>(row));
  if (!row) return;
  mesh->text = GetUIText(row->title_name());
  auto color = ColorOf(row->title_quality());
  if (!color) return;
  // Scene text is tinted through its renderer's material, while a label has a colour of its own.
  // The row's quality picks the same colour for both.
  if (auto renderer = mesh->Get<Renderer>())
    renderer->OwnMaterial()->SetColor("_Color", *color);
  else
    Console::Error("The text of a title has no renderer");
}
void HeadIconInfo::SetSelfTitleMesh(Handle<SpriteRenderer> sprite, Handle<TextMesh> mesh) {
  SetTitleMesh(sprite, mesh, Store()->HeadIconInfo()->EquipTitleId());
}

// ---- Of other players

void HeadIconInfo::SetHeadIconByHeadIconNetInfo(Handle<Sprite> headshot, Handle<Sprite> frame,
                                                Handle<Sprite> levelFrame, const HeadIconNetInfo& info, int32 job,
                                                int32 skillType) {
  // Job and skill type have to belong to the role that info describes: a headshot id of 0 is
  // resolved with them.
  SetHeadshotIcon(headshot, info.headshot_id(), job, skillType);
  SetHeadframesIconWithLv(frame, info.headframes_id(), levelFrame);
}
void HeadIconInfo::SetTitleNetInfo(Handle<Sprite> sprite, Handle<Label> label, const HeadIconNetInfo& info,
                                   bool isMoving) {
  SetTitleIcon(sprite, label, info.title_id(), isMoving, kTitleSize);
}

Shared<HeadIconNetInfo> HeadIconInfo::Of(uint64 role, bool isSendReq) {
  if (auto* known = netPlayerHeadInfoDic.Find(role)) return *known;
  // insert tells whether the role is new to the set, so several widgets drawing the same role send
  // one request between them. A role stays in the set until a reply names it or ClearData runs.
  // Without isSendReq nothing is sent or noted, so a later call can still ask.
  if (isSendReq && sendPlayerIdMsgSet.insert(role).second) CClientSendMessage::SendGetHeadIconInfoReq({role});
  return nullptr;
}

void HeadIconInfo::SetNetPlayerHeadshot(uint64 role, Handle<Sprite> sprite, int32 job, int32 skillType,
                                        bool isSendReq) {
  auto store = Store();
  // The own role is drawn from what it wears and doesn't go through the cache; job and skillType
  // are then unused. For another role that isn't known yet, the sprite isn't touched.
  if (role == store->roleId) return SetSelfHeadshotIcon(sprite);
  if (auto info = store->HeadIconInfo()->Of(role, isSendReq))
    SetHeadshotIcon(sprite, info->headshot_id(), job, skillType);
}
void HeadIconInfo::SetNetPlayerHeadframeWithLv(uint64 role, Handle<Sprite> frame, Handle<Sprite> levelFrame,
                                               bool isSendReq) {
  auto store = Store();
  if (role == store->roleId) return SetSelfHeadframesIconWithLv(frame, levelFrame);
  if (auto info = store->HeadIconInfo()->Of(role, isSendReq))
    SetHeadframesIconWithLv(frame, info->headframes_id(), levelFrame);
}
void HeadIconInfo::SetNetPlayerTitle(uint64 role, Handle<Label> label, Handle<Sprite> sprite, bool isSendReq) {
  auto store = Store();
  // The own title is drawn with the same motion and size as SetTitleNetInfo uses for others, so
  // they look alike in a list.
  if (role == store->roleId) return SetSelfTitleIcon(sprite, label, true, kTitleSize);
  if (auto info = store->HeadIconInfo()->Of(role, isSendReq)) SetTitleNetInfo(sprite, label, *info, true);
}
void HeadIconInfo::SetNetPlayerTitleMesh(uint64 role, Handle<SpriteRenderer> sprite, Handle<TextMesh> mesh,
                                         bool isSendReq) {
  auto store = Store();
  if (role == store->roleId) return SetSelfTitleMesh(sprite, mesh);
  if (auto info = store->HeadIconInfo()->Of(role, isSendReq)) SetTitleMesh(sprite, mesh, info->title_id());
}

void HeadIconInfo::SendNetPlayersHeadIconInfo(const std::vector<uint64>& roles) {
  // Gathers the roles missing from the cache into one request, for lists that know their roles
  // beforehand. It goes by the cache alone and doesn't enter them into sendPlayerIdMsgSet.
  std::vector<uint64> unknown;
  for (uint64 role : roles)
    if (!ContainsNetPlayerInfo(role)) unknown.push_back(role);
  CClientSendMessage::SendGetHeadIconInfoReq(unknown);
}

void HeadIconInfo::HandleNetPlayerGetHeadIconInfo(Shared<GetHeadIconInfoRes> reply) {
  for (auto& entry : reply->info_map()) {
    sendPlayerIdMsgSet.erase(entry.key());
    // A new object replaces the cached one, so whoever still holds the former record keeps it
    // unchanged.
    netPlayerHeadInfoDic[entry.key()] = MakeShared<HeadIconNetInfo>(entry.value());
  }
  // Sent once, after the whole reply is stored, so a listener that redraws finds each role of the
  // reply in the cache.
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::HeadIcon_UpdateNetPlayerInfo, 0);
}
