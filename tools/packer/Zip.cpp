/*
 * Builds the archive beside its target and renames it into place at the end, so a failure leaves
 * the former file as it was. Entries come in the order of the map and carry a fixed date, which
 * keeps the bytes the same from run to run.
 */
#include "tools/packer/Zip.h"

#include <zip.h>

#include "engine/base/Strings.h"

namespace {
// Pictures and sounds are compressed already. Meshes would shrink to half, but inflating them is most of a map's
// loading.
bool IsStored(std::string_view name) {
    for (const char* ending : {".png", ".sprite", ".ogg", ".jpg", ".model", ".hull"})
        if (EndsWith(name, ending)) return true;
    return false;
}

bool AddEntry(zip_t* zip, const std::string& name, const std::string& bytes) {
    // The 0 leaves the bytes with the caller, and libzip reads them as late as zip_close, so the
    // entries must live until then.
    zip_source_t* source = zip_source_buffer(zip, bytes.data(), bytes.size(), 0);
    if (!source) return false;
    zip_int64_t index = zip_file_add(zip, name.c_str(), source, ZIP_FL_ENC_UTF_8);
    if (index < 0) {
        // libzip takes over the source only when the add succeeds.
        zip_source_free(source);
        return false;
    }
    constexpr zip_uint16_t firstDay = (0 << 9) | (1 << 5) | 1;  // 1980-01-01
    zip_file_set_dostime(zip, zip_uint64_t(index), 0, firstDay, 0);
    return zip_set_file_compression(zip, zip_uint64_t(index), IsStored(name) ? ZIP_CM_STORE : ZIP_CM_DEFLATE, 0) == 0;
}
}  // namespace

std::string WriteZip(const std::filesystem::path& file, const ZipEntries& entries) {
    std::error_code ignored;
    std::filesystem::create_directories(file.parent_path(), ignored);
    std::filesystem::path beside = file;
    beside += ".new";
    int code = 0;
    zip_t* zip = zip_open(beside.c_str(), ZIP_CREATE | ZIP_TRUNCATE, &code);
    if (!zip) return "cannot write " + beside.string();
    for (const auto& [name, bytes] : entries) {
        if (AddEntry(zip, name, bytes)) continue;
        std::string why = zip_strerror(zip);
        zip_discard(zip);
        return name + ": " + why;
    }
    if (zip_close(zip) != 0) {
        // A failed close leaves the archive open. The text belongs to it and is copied before the
        // discard.
        std::string why = zip_strerror(zip);
        zip_discard(zip);
        return why;
    }
    // A running game keeps the old file mapped; it must be replaced, never rewritten.
    std::error_code failed;
    std::filesystem::rename(beside, file, failed);
    return failed ? failed.message() : std::string();
}
