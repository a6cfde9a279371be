/*
 * Reads the files of shared cameras once and puts the missing cameras into a level as child
 * objects. SceneCfgManger keeps the list of names and the loaded data, while
 * SeperateSceneCfgManger goes through the names, from that list or from the level's row, and makes
 * one part for each.
 */
#include "level/cameras/SceneCfgManger.h"

#include "core/Xml.h"
#include "core/common/SceneSearch.h"
#include "data/DataFiles.h"
#include "data/DataManager.h"
#include "data/data_scene_cfg.pb.h"
#include "level/cameras/XoqComplexHeroAnimCamera.h"
#include "story/XoqStoryMovie.h"
#include "xml_data/data_XoqComplexHeroAnimCamera.pb.h"

const std::vector<std::string>& SceneCfgManger::HeroAnimCameraLst() {
  // The optional tells "not read yet" from "read and empty", so an info.xml without entries isn't
  // read again.
  if (!heroAnimCameraLst_) {
    heroAnimCameraLst_.emplace();
    XmlDocument document;
    CommonUtil::LoadXml(document, std::string(HeroBasePath) + "info.xml");
    for (auto& node : document.Root("info").Children()) heroAnimCameraLst_->push_back(node.Text());
  }
  return *heroAnimCameraLst_;
}

Shared<Data::HeroAnimData> SceneCfgManger::LoadHeroAnimData(const std::string& path) {
  if (auto* known = heroAnimDatas_.Find(path)) return *known;
  return heroAnimDatas_[path] = CommonUtil::LoadBin<Data::HeroAnimData>(path);
}

template <class T>
void SeperateSceneCfgManger::AddMissing(const std::string& name, const std::string& folder) {
  if (CommonUtil::FindTransform(CommonUtil::Find("/LevelManager"), name, true) || object->Find(name)) return;
  auto part = SceneObject::Create(name)->Add<T>();
  // XoqComplexHeroAnimCamera::LoadXML names its object after the file. As that file is name +
  // ".xml", the object keeps the name that the check above looks for next time.
  Guard("shared part of levels", [&] { part->LoadXML(folder + name + ".xml"); });
  part->object->SetParent(object, false);
}

void SeperateSceneCfgManger::InitHeroCameras() {
  for (auto& name : SceneCfgManger::Instance()->HeroAnimCameraLst())
    AddMissing<XoqComplexHeroAnimCamera>(name, SceneCfgManger::HeroBasePath);
}

void SeperateSceneCfgManger::InitStoryCameras(int32 levelId) {
  auto row = DataManager::Instance()->GetLevelCfg(levelId);
  if (!row || row->story_info().empty()) return;
  for (auto& name : Split(row->story_info(), ',')) AddMissing<XoqStoryMovie>(name, SceneCfgManger::StoryBasePath);
}
