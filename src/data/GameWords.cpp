/*
 * Recognises a text by filling candidate rows of the language table with the same arguments, then
 * builds it again in the reader's language.
 */
#include "data/GameWords.h"

#include "core/common/Typed.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_language.pb.h"

std::string GameWords(const std::string& text, const std::string& keys, const std::vector<std::string>& args) {
  auto isIt = [&](const std::string& words) { return DataManager::LanguageReplaceParamMulti(words, args) == text; };
  for (auto row : DataManager::Instance()->_languageList()) {
    // Both language columns are compared, since the writer's language may differ from the
    // reader's.
    if (!row->stringid().starts_with(keys) || (!isIt(row->value()) && !isIt(row->value_en()))) continue;
    std::vector<std::string> typed;
    for (auto& arg : args) typed.push_back(CommonUtil::Typed(arg));
    return GetUIText(row->stringid(), typed);
  }
  return CommonUtil::Typed(text);
}
