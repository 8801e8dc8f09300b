// The text of a web page, without its markup. The player sees the text until the device's web view has opened
// over it, and on devices without a web view.
#pragma once

#include <string>
#include <string_view>

#include "Classes/core/names.h"
#include "engine/node.h"

// Returns the page's text without its head and tags, with an empty line between paragraphs. Understands the
// plain pages that notices are: no scripts or comments, and only the commonest entities.
std::string wordsOfPage(std::string_view html);

class PageWords : public Node {
public:
    PageWords(std::string address, Size size) : m_address(std::move(address)) { setContentSize(size); }
    void onEnter() override;
    void show(const std::string& text);

private:
    const std::string m_address;
};
