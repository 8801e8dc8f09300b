// The words of a web page on the paper where the device's view goes: what one sees until that has loaded, and
// where there is none.
#pragma once

#include <string>
#include <string_view>

#include "Classes/core/names.h"
#include "engine/node.h"

// Without tags, scripts and styles; paragraphs stand apart.
std::string wordsOfPage(std::string_view html);

class PageWords : public Node {
public:
    PageWords(std::string address, Size size) : m_address(std::move(address)) { setContentSize(size); }
    void onEnter() override;
    void show(const std::string& text);

private:
    const std::string m_address;
};
