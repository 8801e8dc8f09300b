// The names of layout files, pictures, particles and fonts behind symbolic keys ("client_res_config.xml"), so
// that a downloaded table can rename any resource.
#pragma once

#include "share/include/TableSet.h"
#include "share/include/TypedValues.h"

class client_res_config : public Table<client_res_config>, public TypedValues {
public:
    bool LoadConfig(const std::string& path);
};
