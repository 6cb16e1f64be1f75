/*
 * Parses XML and keeps the source text beside the tree, since pugixml gives places as offsets and
 * LineAt needs the text to turn them into lines.
 */
#include "tools/packer/Xml.h"

std::shared_ptr<const XmlFile> XmlFile::Read(PackJob& job, std::string_view path) {
    std::optional<std::string> text = job.Read(path);
    return text ? Parse(job, path, std::move(*text)) : nullptr;
}

std::shared_ptr<const XmlFile> XmlFile::Parse(PackJob& job, std::string_view path, std::string text) {
    auto file = std::make_shared<XmlFile>();
    file->path = path;
    file->text = std::move(text);
    pugi::xml_parse_result result = file->document.load_buffer(file->text.data(), file->text.size());
    if (result) return file;
    job.Complain(path, file->LineAt(result.offset), result.description());
    return nullptr;
}

int XmlFile::LineAt(std::ptrdiff_t offset) const {
    auto end = text.begin() + std::clamp<std::ptrdiff_t>(offset, 0, std::ptrdiff_t(text.size()));
    return 1 + int(std::count(text.begin(), end, '\n'));
}
