/*
 * Finds the text that belongs to a path, first in a file and then from the families, and parses it
 * with pugixml. Open and Exists share this search, but Exists does not parse, so it also says yes
 * to broken XML. Errors leave through Fail, which counts lines in the text kept beside the
 * document.
 */
#include "engine/templates/XmlFile.h"

#include "engine/storage/Assets.h"
#include "engine/storage/Files.h"
#include "engine/templates/Templates.h"

namespace {

struct Family {
    std::string prefix;
    std::function<std::string(const std::string&)> maker;
};

// Made on first use, since sources announce their families before the program begins.
std::vector<Family>& Families() {
    static std::vector<Family> families;
    return families;
}

// "Blocks/ShopCell" also finds Blocks/base/ShopCell.xml: the folders below Blocks are only there to keep order.
std::filesystem::path FileOf(const std::string& path) {
    const std::filesystem::path file = Assets::Folder() / (path + ".xml");
    if (!path.starts_with("Blocks/") || std::filesystem::exists(file)) return file;
    std::error_code noFolder;
    // Only one level of folders is searched. With the error code, a missing Blocks folder gives an
    // empty loop instead of an exception.
    for (const auto& topic : std::filesystem::directory_iterator(Assets::Folder() / "Blocks", noFolder))
        if (topic.is_directory() && std::filesystem::exists(topic.path() / file.filename()))
            return topic.path() / file.filename();
    return file;
}

std::optional<std::string> FindText(const std::string& path) {
    if (Files::StaysBelow(path))
        if (std::optional<std::string> text = Files::Read(FileOf(path))) return text;
    // Families are asked in the order of their registration; an empty text passes the question on
    // to the next one whose prefix fits.
    for (const Family& family : Families())
        if (path.starts_with(family.prefix))
            if (std::string text = family.maker(path); !text.empty()) return text;
    return {};
}

}  // namespace

std::unique_ptr<XmlFile> XmlFile::Open(const std::string& path) {
    std::optional<std::string> text = FindText(path);
    if (!text) return nullptr;
    auto file = std::make_unique<XmlFile>();
    file->name = path + ".xml";
    file->text = std::move(*text);
    // load_buffer parses a copy, so the kept text stays unchanged for Fail to count in.
    const pugi::xml_parse_result result = file->xml.load_buffer(file->text.data(), file->text.size());
    if (!result) file->Fail(result.offset, result.description());
    if (!file->Root()) file->Fail(0, "no element");
    return file;
}

// For a generated path this runs the maker and discards its text.
bool XmlFile::Exists(const std::string& path) { return FindText(path).has_value(); }

void XmlFile::Generate(const std::string& prefix, std::function<std::string(const std::string& path)> maker) {
    Families().push_back({prefix, std::move(maker)});
}

void XmlFile::Fail(std::ptrdiff_t offset, const std::string& what) const {
    const auto end = text.begin() + std::clamp<std::ptrdiff_t>(offset, 0, std::ssize(text));
    throw TemplateError(name + ":" + std::to_string(1 + std::count(text.begin(), end, '\n')) + ": " + what);
}
