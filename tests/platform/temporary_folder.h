// An empty folder for one test.
#pragma once

#include <stdlib.h>

#include <filesystem>
#include <string>

#include "platform/platform.h"

// When it goes, the platform has its own settings back.
struct TemporaryFolder
{
    TemporaryFolder() { mkdtemp(path.data()); }
    ~TemporaryFolder()
    {
        platform::ResetSettings();
        std::filesystem::remove_all(path);
    }
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;

    std::string path = (std::filesystem::temp_directory_path() / "test-XXXXXX").string();
};
