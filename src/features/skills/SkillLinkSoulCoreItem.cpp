#include "features/skills/SkillLinkSoulCoreItem.h"

const char* SkillLinkSoulCoreItem::FrameOf(int32 quality) {
  switch (quality) {
    case 1: return "Pic_SoulCorel_White";
    case 2: return "Pic_SoulCorel_Blue";
    case 3: return "Pic_SoulCorel_Purple";
    case 4: return "Pic_SoulCorel_Orange";
    case 5: return "Pic_SoulCorel_HighOrange";
    case 6: return "Pic_SoulCorel_Red";
    default: return "Pic_SoulCorel_open";
  }
}

const char* SkillLinkSoulCoreItem::LineOf(int32 quality) {
  switch (quality) {
    case 1: return "Pic_SoulLine_White";
    case 2: return "Pic_SoulLinel_Blue";
    case 3: return "Pic_SoulLine_Purple";
    case 4: return "Pic_SoulLine_Orange";
    case 5: return "Pic_SoulLine_HighOrange";
    case 6: return "Pic_SoulLine_Red";
    default: return "";
  }
}
