#pragma once
// Whole sets of record files, one folder for each day, and the way back from one. A set is complete and whole or is not
// there at all; folders that begin with a dot are on their way. A set is never mixed with the records of another day,
// and gives way only to a later one of the save that it was made of: after a restore or a new beginning, a day has two.
#include <filesystem>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "game/core/records/Disk.h"
#include "game/core/records/RecordFolder.h"
#include "game/core/types/DateTime.h"

class Backups {
public:
    struct Hero {
        std::string player;
        std::int64_t begun = 0;  // his first login; the same player has another after he began anew
        bool operator==(const Hero&) const = default;
    };
    Backups(std::filesystem::path root, std::string mainKey, Disk& disk);

    // Copies the save folder's records. False, with the reason in the log, when one is missing or damaged.
    bool Make(const RecordFolder& saves, const std::string& day) const;
    std::vector<std::string> List() const;                 // named by a date and with a save inside; the newest first
    static DateTime DateOf(const std::string& name);       // no date when the name is none
    std::uint32_t LevelOf(const std::string& name) const;  // of the hero; 0 when that cannot be read
    std::string CaptionOf(const std::string& name) const;  // when it was saved, to the minute
    bool IsOfLaterVersion(const std::string& name) const;  // of the game: it cannot be restored by this one
    // The furthest played one of this hero that has all records of its version, each whole; without one of his, that of
    // the hero who played last. Empty when there is none.
    std::string FindWhole(Hero hero) const;
    // Copies what older versions of the game kept in another place: whole sets, or the files of one, which becomes that
    // of `day`.
    void Adopt(const std::filesystem::path& older, const std::string& day) const;
    // Puts the set in the place of the save folder and keeps what was there beside it. The cache folder is emptied.
    // False, with the reason in the log, when a record is damaged or lost, or a later version of the game wrote it;
    // then nothing has changed.
    bool Restore(const std::string& name, const std::filesystem::path& saves, const std::filesystem::path& cache) const;
    // The same for records from elsewhere, given as the bytes of their files. They must be all, and of one player.
    bool Install(const std::map<std::string_view, std::string>& records, const std::filesystem::path& saves,
                 const std::filesystem::path& cache) const;
    // Carries a restore to its end that the end of the program cut short. Before the first record is read.
    bool FinishRestore(const std::filesystem::path& saves, const std::filesystem::path& cache) const;

private:
    RecordFolder Open(const std::string& name) const;  // with the entry key of its own main-key record
    bool IsWhole(const RecordFolder& set) const;
    std::string NameFor(const std::string& day, const RecordFolder& set) const;
    std::size_t Copy(const RecordFolder& from, const RecordFolder& to) const;
    bool Replace(const std::filesystem::path& staged, const std::string& name) const;
    bool Write(const std::map<std::string_view, std::string>& records, const std::filesystem::path& folder) const;
    // Takes the folder that `stage` has filled and checked.
    bool SwapIn(const std::function<bool(const std::filesystem::path& staged)>& stage,
                const std::filesystem::path& saves, const std::filesystem::path& cache) const;
    void MendReplaced() const;

    std::filesystem::path root;
    std::string mainKey;
    Disk& disk;
};
