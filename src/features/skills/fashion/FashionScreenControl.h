/*
 * Holds the handles to the widgets and scene objects of the wardrobe page, and gives each a
 * binding name in Fields. It has no behaviour of its own: the FashionScreen code reads these
 * members to fill the list, place the figure and describe the chosen fashion.
 */
#pragma once
#include "engine/render/Camera.h"
#include "engine/ui/Widgets.h"
#include "features/skills/fashion/FashionInfoItem.h"
#include "features/skills/fashion/FashionTypeButtonItem.h"
#include "ui/UIControlBase.h"
#include "ui/widgets/DragObject.h"

class FashionScreenControl final : public UIControlBase {
 public:
  Handle<SceneObject> btnClose, btnReset, btnBuy, btnGuide, btnPreview, btnCancelPreview, btnPutOff, btnPutOn;
  Handle<SceneObject> goBg, originalPos;               // how far it moves while only the figure is seen
  std::vector<Handle<SceneObject>> btnJobPreviewList;  // by style
  // The chosen fashion
  Handle<Label> lbSelectFashionName, lbSelectFashionDes, lbFashionEntry;
  Handle<SceneObject> goFashionDes, goNothingChosen;
  Handle<Panel> panelFashionDes;
  // The list
  Handle<Sprite> spProgress;
  Handle<ScrollView> scFashionList;
  Handle<WrapList> wrapContent;
  // Reused while the list scrolls: OnInitializeItem gives a row new entries, so a cell stands for
  // a fashion only until its row is filled again.
  std::vector<Handle<FashionInfoItemRow>> itemRowList;
  Handle<SceneObject> btnOpenQualitySelect, goCloseQualitySelect, goQualityLimit;
  // The index is the quality itself, with 0 for all. OnQualitySelect looks a button up with at(),
  // so a quality beyond the list throws.
  std::vector<Handle<SceneObject>> btnQualityList;  // all, then by quality
  Handle<Grid> gridButton;
  Handle<FashionTypeButtonItem> btnFashionTypeTemplate;
  // One object for all type buttons; SetSelect moves it below the chosen one.
  Handle<SceneObject> goSelectEff;
  Handle<Toggle> btnIsHave;
  // The figure
  Handle<SceneObject> goModelParent;
  Handle<Camera> camera3D;
  Handle<TextureWidget> testure3D;
  Handle<DragObject> dragObject;
  std::vector<Handle<SceneObject>> goList;  // hidden while only the figure is seen
  // For displays of any width
  Handle<SceneObject> PCbg;
  Handle<Widget> leftMenuBg, role3DRT;

  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("btnClose", btnClose)("btnReset", btnReset)("btnBuy", btnBuy)("btnGuide", btnGuide)("btnPreview", btnPreview);
    f("btnCancelPreview", btnCancelPreview)("btnPutOff", btnPutOff)("btnPutOn", btnPutOn)("goBg", goBg);
    f("originalPos", originalPos)("btnJobPreviewList", btnJobPreviewList, 3);
    f("lbSelectFashionName", lbSelectFashionName)("lbSelectFashionDes", lbSelectFashionDes);
    f("lbFashionEntry", lbFashionEntry)("goFashionDes", goFashionDes)("panelFashionDes", panelFashionDes);
    // Marked Optional, like goList below, so code that uses either must bear its absence.
    f("goNothingChosen", goNothingChosen, Optional);
    f("spProgress", spProgress)("scFashionList", scFashionList)("wrapContent", wrapContent);
    f("itemRowList", itemRowList, 5)("btnOpenQualitySelect", btnOpenQualitySelect);
    f("goCloseQualitySelect", goCloseQualitySelect)("goQualityLimit", goQualityLimit);
    f("btnQualityList", btnQualityList, 4)("gridButton", gridButton)("btnFashionTypeTemplate", btnFashionTypeTemplate);
    f("goSelectEff", goSelectEff)("btnIsHave", btnIsHave)("goModelParent", goModelParent)("camera3D", camera3D);
    f("testure3D", testure3D)("dragObject", dragObject)("goList", goList, Optional)("PCbg", PCbg);
    f("leftMenuBg", leftMenuBg)("role3DRT", role3DRT);
  }
};
