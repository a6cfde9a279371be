/*
 * Holds the widgets of the world map and of the level details that open over it, and has no
 * behaviour of its own. Fields pairs each handle with a name, and LevelSelectPanel then fills and
 * switches the widgets through its control pointer. Several parts exclude each other, such as the
 * boss and the list of levels, or the level's info and a floor's.
 */
#pragma once
#include "engine/render/Renderer.h"
#include "engine/ui/Widgets.h"
#include "features/chapters/worldmap/ChapterTabItem.h"
#include "features/chapters/worldmap/InstanceRightInfo.h"
#include "features/chapters/worldmap/LevelProperty.h"
#include "features/chapters/worldmap/LevelSelectWorldBtn.h"
#include "features/items/ItemShowCompent.h"
#include "fx/PolygonMesh.h"
#include "ui/DropItemInfo.h"
#include "ui/UIControlBase.h"
#include "ui/widgets/DragObject.h"
#include "ui/widgets/lists/RoteScrollView.h"

class LevelSelectControl final : public UIControlBase {
 public:
  // ---- The map
  Handle<SceneObject> ChapterMapArea;  // holds the present chapter's own map
  Handle<Button> WorldMap, btnGo, submitChapter;
  Handle<InputField> selectChapterInput;
  Handle<SceneObject> goGuideMask;

  // ---- The wheel of worlds
  Handle<SceneObject> worldChangeBtnPanel;
  // With five of them, the middle one is index 2.
  std::vector<Handle<LevelSelectWorldBtn>> btnWorldChanges;  // from top to bottom; the middle one is the present world
  Handle<RotationTween> worldBtnsRotation;
  Handle<DragObject> btnWorldChangeDrag;
  Handle<Label> lbWorldName;

  // ---- The strip of chapters
  Handle<PositionTween> ChapterTab;
  Handle<Grid> chapterGrid;
  std::vector<Handle<ChapterTabItem>> ChapterTabList;
  Handle<Button> btnChapterTabShow;
  Handle<Sprite> btnChapterTabShowIcon;
  Handle<Sprite> spChapterTabEvent;  // to copy from

  // ---- Idle rewards
  Handle<SceneObject> goHookRewardsView;
  Handle<Label> lbHookRewardsTitle, lbHookRewardsTitleChaos, lbHookRewardsTime;
  Handle<ItemShowCompent> hookRewardsOutputItem;  // to copy from
  Handle<Grid> hookRewardsOutputGrid, curHookRewardsGrid, totalHookRewardsGrid;
  Handle<Button> btnHookRewardsSure, btnHookRewardsClose, btnHookRewardsCloseMask;

  // ---- The chosen level
  Handle<SceneObject> LevelUI;
  Handle<Sprite> leftBg, leftBg1, difSpr;
  // Loaded by path in SetLevelDesc; under chaos a common picture takes the place of the level's
  // own.
  Handle<Sprite2D> levelPic;
  Handle<SceneObject> levelInfo;  // steps aside for the floors
  // lbBattleLevel shows the strength from Required(), and powerTL the energy cost, with a red top
  // when the player has less.
  Handle<Label> levelName, lbLevel, lbChapter, levelDesc, lbBattleLevel, powerTL;
  Handle<TableLayout> levelNameTable;
  // btnTips shows only if the tables have a monster for the chosen floor. btnSelect and
  // btnRankList are hidden under chaos where a level offers floors.
  Handle<Button> startBtn, btnTips, btnSelect, btnRankList;
  // SetReward keeps the icons it puts here and uses them again, so clearing this grid from
  // elsewhere would leave it with dead handles.
  Handle<Grid> dropGrids;
  Handle<DropItemInfo> dropItemPrefab;  // to copy from
  Handle<SceneObject> itemInfoParent;
  Handle<SceneObject> rightInfo;
  // Has a title, drops and a price of its own, so SetLevelDesc doesn't fill it.
  Handle<InstanceRightInfo> InstanceRankRightInfo;  // instead, for a floor

  // ---- Its boss, or the list of the chapter's levels in his place
  Handle<SceneObject> levelBossInfo;
  Handle<Label> lbBossTitle, lbBossName;
  // The corners of the boss's profile, from the top clockwise as in ShowProfile; the order in the
  // list decides which value each one shows.
  std::vector<Handle<SceneObject>> spBossInfoPoints;
  // Gets the same corners as the points and the polygon.
  Handle<LineRenderer> spBossInfoLine;
  Handle<PolygonMesh> spBossInfoPolygon;
  // Each line is hidden while it has no text, and the table below is laid out again afterwards.
  std::vector<Handle<Label>> lbFeatures;
  Handle<TableLayout> tbBossFeature;
  Handle<Sprite> spAttributeIcon;  // to copy from
  // ShowAttributes destroys all children of a grid before filling it, so nothing lasting may be
  // placed under either.
  Handle<Grid> attackGrid, weaknessGrid;
  // Shown under chaos, while the profile and both attribute grids are hidden.
  Handle<SceneObject> attackChaos, weaknessChaos, leftChaosPanelFrame, rightChaosPanelFrame;
  Handle<SceneObject> levelListInfo;
  Handle<Grid> levelGrid;
  Handle<LevelProperty> levelItem;  // to copy from

  // ---- Floors of a passed level
  Handle<RoteScrollView> selectPanel;
  Handle<TweenPlayer> playTween;
  Handle<Button> btnChoseRank;
  // A label. The number of the same name belongs to LevelSelectPanel, where 0 stands for the level
  // itself.
  Handle<Label> rankLevel;

  void Fields(FieldList& f) override {
    // The base class lists its own fields first; without this call they would be left out.
    UIControlBase::Fields(f);
    f("ChapterMapArea", ChapterMapArea)("WorldMap", WorldMap)("btnGo", btnGo)("submitChapter", submitChapter);
    f("selectChapterInput", selectChapterInput)("goGuideMask", goGuideMask);
    f("worldChangeBtnPanel", worldChangeBtnPanel)("btnWorldChanges", btnWorldChanges, 5);
    f("worldBtnsRotation", worldBtnsRotation)("btnWorldChangeDrag", btnWorldChangeDrag)("lbWorldName", lbWorldName);
    f("ChapterTab", ChapterTab)("chapterGrid", chapterGrid)("ChapterTabList", ChapterTabList, 1);
    f("btnChapterTabShow", btnChapterTabShow)("btnChapterTabShowIcon", btnChapterTabShowIcon);
    f("spChapterTabEvent", spChapterTabEvent)("goHookRewardsView", goHookRewardsView);
    f("lbHookRewardsTitle", lbHookRewardsTitle)("lbHookRewardsTitleChaos", lbHookRewardsTitleChaos);
    f("lbHookRewardsTime", lbHookRewardsTime)("hookRewardsOutputItem", hookRewardsOutputItem);
    f("hookRewardsOutputGrid", hookRewardsOutputGrid)("curHookRewardsGrid", curHookRewardsGrid);
    f("totalHookRewardsGrid", totalHookRewardsGrid)("btnHookRewardsSure", btnHookRewardsSure);
    f("btnHookRewardsClose", btnHookRewardsClose)("btnHookRewardsCloseMask", btnHookRewardsCloseMask);
    f("LevelUI", LevelUI)("leftBg", leftBg)("leftBg1", leftBg1)("difSpr", difSpr)("levelPic", levelPic);
    f("levelInfo", levelInfo)("levelName", levelName)("lbLevel", lbLevel)("lbChapter", lbChapter);
    f("levelDesc", levelDesc)("lbBattleLevel", lbBattleLevel)("powerTL", powerTL)("levelNameTable", levelNameTable);
    f("startBtn", startBtn)("btnTips", btnTips)("btnSelect", btnSelect)("btnRankList", btnRankList);
    f("dropGrids", dropGrids)("dropItemPrefab", dropItemPrefab)("itemInfoParent", itemInfoParent);
    // InstanceRightInfo lists its widgets in its own Fields. Some share a name with those here,
    // such as levelName and difSpr, but are separate handles.
    f("rightInfo", rightInfo)("InstanceRankRightInfo", InstanceRankRightInfo)("levelBossInfo", levelBossInfo);
    f("lbBossTitle", lbBossTitle)("lbBossName", lbBossName)("spBossInfoPoints", spBossInfoPoints, 5);
    f("spBossInfoLine", spBossInfoLine)("spBossInfoPolygon", spBossInfoPolygon)("lbFeatures", lbFeatures, 3);
    f("tbBossFeature", tbBossFeature)("spAttributeIcon", spAttributeIcon)("attackGrid", attackGrid);
    f("weaknessGrid", weaknessGrid)("attackChaos", attackChaos)("weaknessChaos", weaknessChaos);
    f("leftChaosPanelFrame", leftChaosPanelFrame)("rightChaosPanelFrame", rightChaosPanelFrame);
    f("levelListInfo", levelListInfo)("levelGrid", levelGrid)("levelItem", levelItem)("selectPanel", selectPanel);
    f("playTween", playTween)("btnChoseRank", btnChoseRank)("rankLevel", rankLevel);
  }
};
