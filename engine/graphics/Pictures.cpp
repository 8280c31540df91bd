#include "engine/graphics/Pictures.h"

#include <rapidjson/document.h>
#include <rapidjson/error/en.h>

#include <array>
#include <unordered_map>

#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Texture.h"

namespace engine::pictures {

namespace {

constexpr int largestSheet = 2048; // every GPU can hold that

/// Checks that nobody overlooks.
Pixels checks(int width, int height) {
    Pixels made(width, height);
    for (int y = 0; y < height; y++) {
        for (int x = 0; x < width; x++) {
            const bool dark = (x / 16 + y / 16) % 2;
            const std::array<uint8_t, 4> colour{uint8_t(dark ? 60 : 255), 0, uint8_t(dark ? 60 : 255), 255};
            std::copy(colour.begin(), colour.end(), made.at(x, y));
        }
    }
    return made;
}

std::shared_ptr<Texture> placeholder() {
    static const auto made = std::make_shared<KeptTexture>(checks(128, 128));
    return made;
}

/// A file of pictures. Its pixels are read when the GPU asks, and not kept.
class Sheet : public Texture {
public:
    Sheet(std::string f, int w, int h) : Texture(w, h), file(std::move(f)) {}

    PixelsPtr pixels() override {
        auto read = std::make_shared<Pixels>(Pixels::read(file));
        const bool good = read->width >= width && read->height >= height;
        return good ? read : std::make_shared<Pixels>(checks(width, height));
    }

private:
    const std::string file;
};

struct Hash : std::hash<std::string_view> {
    using is_transparent = void;
};
using Known = std::unordered_map<std::string, PicturePtr, Hash, std::equal_to<>>;

Known& known() {
    static Known all;
    return all;
}

PicturePtr loose(std::string_view name) {
    Picture made{std::string(name), {64, 64}, {0, 0, 128, 128}, {}, placeholder(), true};
    if (const Pixels pixels = Pixels::read(name)) {
        made.onSheet = {0, 0, float(pixels.width), float(pixels.height)};
        made.size = Size{made.onSheet.width, made.onSheet.height} * (1 / pixelsPerPoint);
        made.sheet = std::make_shared<Sheet>(made.name, pixels.width, pixels.height);
        made.missing = false;
    }
    return std::make_shared<Picture>(std::move(made));
}

// ---- reading a description

using Json = rapidjson::Value;

const Json* member(const Json& object, const char* name) {
    if (!object.IsObject()) return nullptr;
    const auto found = object.FindMember(name);
    return found == object.MemberEnd() ? nullptr : &found->value;
}

/// [x, y, width, height] or [x, y, width, height, stretchX, stretchY]
bool readPlace(const Json& place, float scale, Picture& picture) {
    if (!place.IsArray() || (place.Size() != 4 && place.Size() != 6)) return false;
    std::array<float, 6> n{};
    for (rapidjson::SizeType i = 0; i < place.Size(); i++) {
        if (!place[i].IsNumber()) return false;
        const double value = place[i].GetDouble();
        if (!(value >= 0 && value <= largestSheet)) return false;
        n[i] = float(value);
    }
    const auto [x, y, width, height, stretchX, stretchY] = n;
    if (width <= 0 || height <= 0 || stretchX * 2 >= width || stretchY * 2 >= height) return false;
    picture.onSheet = {x, y, width, height};
    picture.size = Size{width, height} * (1 / scale);
    picture.stretch = Size{stretchX, stretchY} * (1 / scale);
    return true;
}

void readSheet(const Json& sheet, const char* description) {
    const Json *file = member(sheet, "file"), *scale = member(sheet, "scale"), *places = member(sheet, "pictures");
    if (!file || !file->IsString() || !places || !places->IsObject()) {
        return log("%s: a sheet lacks its file or its pictures", description);
    }
    const double perPoint = scale && scale->IsNumber() ? scale->GetDouble() : pixelsPerPoint;
    if (!(perPoint >= 0.01 && perPoint <= 100)) return log("%s: %s: unusable scale", description, file->GetString());
    const std::string name = file->GetString();
    const bool isFolder = name.ends_with('/');
    std::vector<Picture> good;
    float width = 1, height = 1;
    for (const auto& [key, place] : places->GetObject()) {
        Picture picture{key.GetString(), {}, {}, {}, nullptr, false};
        if (!readPlace(place, float(perPoint), picture)) {
            log("%s: %s: not the place of a picture", description, key.GetString());
            continue;
        }
        width = std::max(width, picture.onSheet.x + picture.onSheet.width);
        height = std::max(height, picture.onSheet.y + picture.onSheet.height);
        if (isFolder) {
            picture.sheet = std::make_shared<Sheet>(name + picture.name + ".webp", int(width), int(height));
            width = height = 1;
        }
        good.push_back(std::move(picture));
    }
    const auto all = isFolder ? nullptr : std::make_shared<Sheet>(name, int(width), int(height));
    for (Picture& picture : good) {
        if (all) picture.sheet = all;
        known().insert_or_assign(picture.name, std::make_shared<Picture>(picture));
    }
}

} // namespace

bool addSheets(std::string_view descriptionFile) {
    const std::string name(descriptionFile);
    const auto data = files::read(name);
    if (!data) {
        log("%s: no such sheet description", name.c_str());
        return false;
    }
    rapidjson::Document all;
    all.Parse<rapidjson::kParseIterativeFlag>(data->data(), data->size());
    if (all.HasParseError()) {
        log("%s: %s at character %zu", name.c_str(), rapidjson::GetParseError_En(all.GetParseError()),
            all.GetErrorOffset());
        return false;
    }
    const Json* sheets = member(all, "sheets");
    if (!sheets || !sheets->IsArray()) {
        log("%s: holds no sheets", name.c_str());
        return false;
    }
    for (const auto& sheet : sheets->GetArray()) readSheet(sheet, name.c_str());
    return true;
}

PicturePtr find(std::string_view name) {
    auto found = known().find(name);
    if (found == known().end()) found = known().emplace(name, loose(name)).first;
    // Whoever asks for it now will show it soon.
    if (Texture& sheet = *found->second->sheet; Painter::screen && !sheet.onGpu) Painter::screen->ask(sheet);
    return found->second;
}

bool exists(std::string_view name) {
    const auto found = known().find(name);
    return found != known().end() ? !found->second->missing : files::exists(name);
}

void keep(std::string_view name) {
    find(name)->sheet->stays = true;
}

int alphaAt(const Picture& picture, Point at) {
    if (at.x < 0 || at.y < 0 || at.x >= picture.size.width || at.y >= picture.size.height) return 0;
    const float perPoint = picture.onSheet.width / picture.size.width;
    return picture.sheet->alphaAt(int(picture.onSheet.x + at.x * perPoint),
                                  int(picture.onSheet.y + picture.onSheet.height - at.y * perPoint));
}

void tidy() {
    std::unordered_map<Texture*, bool> used;
    for (const auto& [name, picture] : known()) used[picture->sheet.get()] |= picture.use_count() > 1;
    for (const auto& [sheet, isUsed] : used) {
        if (!isUsed) sheet->rest();
    }
}

void forget() {
    known().clear();
}

} // namespace engine::pictures

namespace engine {

void Picture::findSolid() const {
    if (sheet->solid.empty()) return;
    solidPart = sheet->solid.largest(onSheet);
    solidKnown = true;
}

} // namespace engine
