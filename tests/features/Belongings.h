#pragma once
#include <string>

std::string Belongings();  // everything that the role owns, as the client sees it
