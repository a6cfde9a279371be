#include "features/draws/DrawRewardsPanel.h"

#include "data/DataManager.h"

std::string DrawRewardsPanel::GetQualityColor(int32 quality) {
  return quality == 1 ? "[bdbdbd]" : quality == 2 ? "[479ccd]" : quality == 3 ? "[923de2]" : "[de8434]";
}

std::string DrawRewardsPanel::GetQualityPic(int32 quality) {
  static constexpr const char* kPictures[] = {"pic_PuTong",    "pic_XiYou",   "pic_ShiShi",
                                              "pic_ChuanShuo", "pic_YuanChu", "Pic_ShenHua"};
  return quality >= 1 && quality <= 6 ? kPictures[quality - 1] : "pic_ChuanShuo";
}

std::string DrawRewardsPanel::GetFashionQualityPic(int32 quality) {
  return quality == 1 ? "pic_XiYou" : quality == 2 ? "pic_ShiShi" : quality == 3 ? "pic_ChuanShuo" : "pic_PuTong";
}

std::string DrawRewardsPanel::GetSprName(int32 type) {
  static constexpr const char* kPictures[] = {"pic_GongJi", "pic_FangYu", "pic_HuiFu", "pic_LingNeng"};
  return type >= 1 && type <= 4 ? kPictures[type - 1] : "pic_SuCai";
}

std::string DrawRewardsPanel::SetSoulCoreType(int32 type) {
  static constexpr const char* kKeys[] = {"Attack", "Defen", "Live", "Power"};
  return DataManager::GetLanguageText(std::string("DrawResPanel_") +
                                      (type >= 1 && type <= 4 ? kKeys[type - 1] : "Function"));
}
