// Folders and files of the device. Failures are told by the results only.
#pragma once

#include <string>
#include <vector>

bool createFolder(const std::string& path);  // the last folder of the path; true when it is there afterwards
void removeFolder(const std::string& path);  // with everything in it
// Makes the folders of a relative path below `base`. A path that would leave it is refused.
bool createAllSubFoldersOfFile(const std::string& base, const std::string& relative, bool isFile);
// Whether a path from outside stays below the folder it is joined to.
bool isPathInside(const std::string& relative);
// The folder and every one below it, each before its own.
void getAllSubFolders(const std::string& folder, std::vector<std::string>& found);
// False at the first file that could not be copied whole.
bool copyFolderFromAToB(const std::string& source, const std::string& destination);
bool copyDataFromAToB(const std::string& source, const std::string& destination);
std::string ReadFileData(const std::string& path);
bool isFileExist(const std::string& path);
bool isResourceFileExist(const std::string& name);
std::string fileMd5(const std::string& path);  // 32 lower-case digits; empty when it cannot be read

// Part of the fixed interface, though nothing here calls it: `fileMd5`.
