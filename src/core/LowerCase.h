#pragma once

#include <string>

std::string LowerCase(std::string text); // changes only the letters A to Z
