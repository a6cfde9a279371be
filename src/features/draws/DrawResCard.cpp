/*
 * Dresses one card with a soul core: picture, name, glow, stars and the slide into place. Init
 * does all of this and leaves the card still and not clickable; the turn begins with StartAni and
 * clicks come through after SetColliderEnable. Effects and stars load in the background, so each
 * callback checks what the card needs by the time it arrives, as the card may have been given
 * another core meanwhile. A click opens the preview of the core.
 */
#include "features/draws/DrawResCard.h"

#include "content/ResourceManager.h"
#include "core/ExUIEvent.h"
#include "core/TimerBehaviour.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_soulcore.pb.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/render/Material.h"
#include "engine/render/ParticleSystem.h"
#include "engine/ui/Widgets.h"
#include "features/draws/DrawEffects.h"
#include "features/soulcores/SoulCorePreviewScreen.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/TittleBar.h"

static const std::string kEffects = "arts/effect/$2d_prefeb/$UI_DrawCard/$Ui_DrawCardEff/";

// Can be called again on a card in use: loaded effects and stars stay and are only shown, hidden
// or coloured anew.
void DrawResCard::Init(Ptr<Data::Soulcore> core, int32 starLv, bool showTitleBar,
                       const std::vector<Handle<SceneObject>>& panels) {
  isShowTitleBar = showTitleBar;
  panelList = panels;
  soulCoreId = core->id();
  quality_ = core->quality();
  SetTxt(lbName, GetUIText(core->name()));
  ShowEffects();

  // Two parts with a comma between: "a,b" loads the prefab a and takes the picture b from it. With
  // fewer, Init ends here, before the stars, the slide and the click are set up.
  const auto picture = Split(core->pic_res(), ',');
  if (picture.size() < 2) return Console::Error("No picture for the card of soul core " + std::to_string(soulCoreId));
  // The pictures are fitted again when the atlas is there, since the size of the new picture isn't
  // known before.
  ResourceManager::Instance()->LoadIcon("Prefab/UI/$DrawCardScreen/$DrawCard_RolePic/" + picture[0] + ".prefab",
                                        picture[1], sprRole,
                                        Action<Handle<Atlas>>(this, [this](Handle<Atlas>) { FitPictures(); }));
  sprQuality->spriteName = DataManager::Instance()->GetSoulcoreTypeIconNameForDrawcard(core->type());
  FitPictures();
  // A level of 3 or less gives way to the stars the core starts with; 5 is shown as 5.
  ShowStars(starLv > 3 ? starLv : core->origin_star());
  ShowCherish(core->is_cherish());
  if (anitor) {  // it rests as it lies before it turns
    // Switched on just long enough to take the pose of the first frame, then off, so that it waits
    // for StartAni.
    anitor->SetEnabled(true);
    anitor->Evaluate(0);
    anitor->SetEnabled(false);
  }
  RestartSlide();
  // Off until SetColliderEnable(true), so the click bound below can't fire yet.
  SetColliderEnable(false);
  BindClick(object, On<&DrawResCard::OnClick>(this));
}

// ---- What glows behind it, around it and over it

// Golden cards and myths have effects of their own, which come when they are first needed.
void DrawResCard::LoadEffect(Handle<SceneObject>& kept, const char* name, Handle<DrawEffectColorChange> beside) {
  // The callback holds a reference to kept, so it must be a member of the card and not a local
  // handle.
  if (kept) return;
  AttachAsset(kEffects + name + ".prefab", beside->object->Parent(), {this, [this, &kept](Handle<SceneObject> effect) {
                                                                        // kept stays empty while a load is under way, so a
                                                                        // second call can ask for the same effect again. The
                                                                        // first to arrive stays and later ones are
                                                                        // destroyed.
                                                                        if (kept) return Destroy(effect);
                                                                        kept = effect;
                                                                        // Runs the whole choice again with the present
                                                                        // quality, which may no longer be the one that asked
                                                                        // for this effect.
                                                                        ShowEffects();
                                                                      }});
}

void DrawResCard::ShowEffects() {
  // Quality 6 has its own glow behind and around the card. 4 and 5 have their own around it but
  // share the coloured one behind it.
  const bool isMyth = quality_ == 6, isGolden = quality_ == 4 || quality_ == 5;
  if (isMyth) {
    LoadEffect(backEff_Spe, "DrawCard_ListBack_Orange_eff", backEff_normal);
    LoadEffect(fireEff_Spe, "DrawCard_List_Orange_eff", fireEff_normal);
  }
  if (isGolden) LoadEffect(fireEff_Goldern, "DrawCard_List_Gold_eff", fireEff_normal);
  Show(backEff_Spe, isMyth);
  Show(fireEff_Spe, isMyth);
  Show(fireEff_Goldern, isGolden);
  auto colour = [this](Handle<DrawEffectColorChange> effect, bool isShown) {
    Show(effect, false);  // it begins anew
    Show(effect, isShown);
    if (isShown) effect->ChangeColor(SoulCore_QUALITY{quality_});
  };
  // Quality 1 has no glow behind it. So a card of 1 shows fire and shine, one of 3 all three
  // coloured effects, and one of 6 only the shine beside its own two.
  colour(backEff_normal, quality_ > 1 && !isMyth);
  colour(fireEff_normal, quality_ <= 3);
  colour(shineEff_normal, true);
}

void DrawResCard::ShowCherish(bool isCherish) {
  Show(cherishParent, isCherish);
  Show(cherishEff, isCherish);
  // The flag is set when the loads are asked for, not when they arrive, so a second Init in
  // between doesn't load them twice. A card that isn't cherished leaves it unset.
  if (!isCherish || std::exchange(loadCherish, true)) return;
  constexpr int32 kAboveCard = 21;
  AttachAsset(kEffects + "DrawCard_CardList_ZhiZhen_eff.prefab", cherishParent, [](Handle<SceneObject> effect) {
    for (auto& renderer : effect->GetAllBelow<ParticleSystemRenderer>(true)) renderer->sortingOrder = kAboveCard;
  });
  AttachAsset(kEffects + "DrawCard_CardList_ZhiZhen_02_eff.prefab", fireEff_normal->object->Parent(),
              {this, [this](Handle<SceneObject> effect) {
                 // This effect hangs beside the fire and not below cherishParent, so it has to be
                 // switched by itself. The parent's state tells whether the card is still a
                 // cherished one.
                 cherishEff = effect;
                 Show(effect, cherishParent->ActiveSelf());
               }});
}

// ---- Stars: a big one counts for four

void DrawResCard::ShowStars(int32 level) {
  // Level 7 makes 1 big and 3 small stars, level 8 makes 2 big ones and no small.
  bigStars_.wanted = static_cast<size_t>(level / 4);
  smallStars_.wanted = static_cast<size_t>(level % 4);
  for (bool isBig : {true, false}) {
    auto& stars = isBig ? bigStars_ : smallStars_;
    for (size_t i = 0; i < stars.made.size(); i++) Show(stars.made[i], i < stars.wanted);
    // Asks only for stars that don't exist yet. Those already made were shown or hidden just
    // above.
    for (size_t i = stars.made.size(); i < stars.wanted; i++)
      AttachAsset(
          std::string("arts/effect/$2d_prefeb/$UI_Starclass/UI_Starclass_") + (isBig ? "W" : "Y") + "_S_eff.prefab",
          girdStats->object, {this, [this, isBig](Handle<SceneObject> star) { TakeStar(star, isBig); }});
  }
  girdStats->Reposition();
}

void DrawResCard::TakeStar(Handle<SceneObject> star, bool isBig) {
  constexpr int32 kAboveCard = 27;
  auto& stars = isBig ? bigStars_ : smallStars_;
  // Also catches overlapping loads: if Init runs twice for 3 small stars before any arrive, six
  // come and three are kept.
  if (stars.made.size() >= stars.wanted) return Destroy(star);  // another card since
  stars.made.push_back(star);
  // The grid lays out its children in order, so this keeps big stars ahead of small ones whichever
  // loads first.
  if (isBig) star->SetAsFirstSibling();
  if (star->ChildCount() > 0) star->Child(0)->ResetLocalPose();  // elsewhere they are moved into one line
  if (!isBig && star->ChildCount() > 1) star->Child(1)->localScale = {1, 1.5f, 1};
  for (auto& renderer : star->GetAllBelow<ParticleSystemRenderer>(true)) {
    // Higher than the 21 of the cherish effect, so the stars are drawn over it.
    renderer->sortingOrder = kAboveCard;
    if (renderer->trailMaterial) renderer->trailMaterial->SetFloat("_UipanelClip_SW", 0);
  }
  // Stars arrive one by one, and each changes the row.
  girdStats->Reposition();
}

// ---- Movements

void DrawResCard::SetPosition(Vector3 position, Vector3 now) {
  tween->from = now;
  tween->to = position;
  RestartSlide();
}

void DrawResCard::RestartSlide() {
  tween->SetEnabled(false);
  // Goes back to the start first, or a slide that has already finished would have nowhere to go.
  tween->ResetToBeginning();
  tween->PlayForward();
  TimerBehaviour::After(1.3f, On<&DrawResCard::FitPictures>(this));
}

void DrawResCard::FitPictures() {
  for (auto& sprite : {sprRole, sprQuality}) {
    // The natural size first, then the scale: a picture 500 wide appears 300 wide. Both are set
    // outright, so repeated calls don't shrink it further.
    sprite->MakePixelPerfect();
    sprite->object->localScale = Vector3::one * 0.6f;
  }
}

void DrawResCard::StartAni() {
  if (anitor) anitor->SetEnabled(true);
}
void DrawResCard::SetColliderEnable(bool isEnable) {
  if (auto collider = object->Get<BoxCollider>()) collider->SetEnabled(isEnable);
}
void DrawResCard::SetImageGray(bool setGray) { sprRole->color = setGray ? Color(0.4f, 0.4f, 0.4f) : Color::white; }

void DrawResCard::RefreshImage() { StartRoutine(Refresh()); }
// Five passes 0.2 s apart, so about a second in all. Each hides and shows both pictures without a
// wait between, and sets the mark by the value canfetter has at that moment.
Routine DrawResCard::Refresh() {
  for (int32 i = 0; i < 5; i++) {
    AWAIT(Seconds(0.2f));
    for (auto& sprite : {sprRole, sprQuality}) {
      Show(sprite, false);
      Show(sprite, true);
    }
    Show(sprCanFetter, canfetter);
  }
}

// ---- The core alone

void DrawResCard::OnClick() {
  // A card given no panels has no screen to return to, so a click does nothing.
  if (panelList.empty()) return;
  TittleBar::ShowTittle(false);
  // Copies the id, the flag and the panels, because the action runs later, when this card may show
  // another core or be gone.
  GameUIRoots::Open<SoulCorePreviewScreen>({.post = [id = soulCoreId, bar = isShowTitleBar, panels = panelList] {
    auto preview = GameUIRoots::Get<SoulCorePreviewScreen>();
    preview->SetLastUIScreen(bar, panels);
    preview->OpenCrdCultivate(id, false);
  }});
}

std::string DrawResCard::GetsprName(int32 id) {
  // Rounds an odd id down to the even one before it, so 130010 and 130011 share a picture. Ids
  // that aren't listed get the last one.
  switch (id - id % 2) {
    case 130010: return "BG_ALubolin";
    case 140010: return "BG_GuDaiwangzhe";
    case 240010: return "BG_DiGeruisi";
    case 340010: return "BG_KeXila";
    case 430010: return "BG_HaTi";
    default: return "BG_VaLa";
  }
}

void DrawResCard::Fields(FieldList& f) {
  f("sprRole", sprRole)("sprQuality", sprQuality)("girdStats", girdStats)("sprCanFetter", sprCanFetter, Optional);
  f("lbName", lbName, Optional);
  f("backEff_normal", backEff_normal)("fireEff_normal", fireEff_normal)("shineEff_normal", shineEff_normal);
  // anitor may be absent, which is why Init and StartAni test it; tween and cherishParent are used
  // without a test and must be set.
  f("tween", tween)("anitor", anitor, Optional)("cherishParent", cherishParent);
}
