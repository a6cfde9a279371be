#pragma once
#include <string>

#include "Forward.h"
#include "lang/Lang.h"

// The definitions of emissions and their groups as designers edit them: XML beside the packed form that the game loads.
// The XML leaves out what few emissions have.
namespace EmissionFiles {

void SaveXML(const Data::XoqEmissionData& emission, const std::string& path);  // and the packed form
void SaveXML(const Data::XoqEmissionGroupData& group, const std::string& path);

// Absent when the file is missing or holds something else.
Shared<Data::XoqEmissionData> EmissionFromXML(const std::string& path);
Shared<Data::XoqEmissionGroupData> GroupFromXML(const std::string& path);

void ConvertXml2Bin(const std::string& xmlPath, const std::string& binPath);  // nothing for other files
void ConvertAll(const std::string& folder);                                   // with those below it

}  // namespace EmissionFiles
