// Folders and files of the device. Errors are reported by the return value, if there is one.
#pragma once

#include <string>
#include <vector>

bool createFolder(const std::string& path);  // only the path's last folder; true if it exists afterwards
void removeFolder(const std::string& path);  // with everything in it
// Creates the folders of a relative path below `base`. Refuses a path that leads out of `base`.
bool createAllSubFoldersOfFile(const std::string& base, const std::string& relative, bool isFile);
// Whether a relative path stays inside the folder that it is joined to.
bool isPathInside(const std::string& relative);
// Lists the folder and all folders below it, except ".bundle" folders; parents before children.
void getAllSubFolders(const std::string& folder, std::vector<std::string>& found);
// Both copying functions return false when a file couldn't be copied completely.
bool copyFolderFromAToB(const std::string& source, const std::string& destination);
bool copyDataFromAToB(const std::string& source, const std::string& destination);
std::string ReadFileData(const std::string& path);
bool isFileExist(const std::string& path);
bool isResourceFileExist(const std::string& name);
std::string fileMd5(const std::string& path);  // 32 lower-case digits; empty when the file can't be read

// Part of the fixed interface, though the game doesn't call it: `fileMd5`.
