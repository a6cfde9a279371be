/*
 * Answers a click in vain: the sound first, then the tip.
 */
#include "ui/Refuse.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "ui/SmallWords.h"

void Refuse(const std::string& key, const std::vector<std::string>& args) {
  SoundManager::PlayUISound(UISoundID::NoClick);
  Tip(key, args);
}
