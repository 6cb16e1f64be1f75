#pragma once
// What developers give themselves for testing. It all goes through the authority like any reward; ids without a row are
// named in the log and skipped.

class DeveloperGifts {
public:
    static void GrantForCode();  // of the settings page's code panel
    static void GrantBundle();
    static void SetmbFull();  // every monster of the book at its highest level
    static void ImproveAllSkill();
};
