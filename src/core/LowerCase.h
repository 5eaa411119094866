#pragma once

#include <string>

std::string LowerCase(std::string text); // its Latin letters; others stay
