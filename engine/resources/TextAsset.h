#pragma once
#include "engine/resources/Asset.h"
#include <filesystem>
#include <memory>

namespace engine
{

/// A file of text as it stands.
class TextAsset : public Asset
{
    REFLECT(TextAsset, Asset, text)

public:
    std::string text;

    static std::unique_ptr<Asset> Import(const std::filesystem::path& file);
};

} // namespace engine
