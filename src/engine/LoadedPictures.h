#pragma once

#include <string>
#include <vector>

// The names of the pictures from Texture::Load that are still in memory, to check whether matches leave any behind.
std::vector<std::string> LoadedPictures();
