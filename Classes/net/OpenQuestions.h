// The questions that aren't answered yet. Most answers come in the order of the questions. If an answer comes
// early, the older questions count as overtaken and stay open for a while. A refusal names no question: it is
// given to an overtaken question only if no other question is open.
#pragma once

#include <algorithm>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "Classes/net/Command.h"

// Tells whether the page that waits for an answer still exists. Implemented above the network layer.
struct Asker {
    virtual ~Asker() = default;
    virtual bool isThere() const = 0;
};

struct Question {
    e_command command{};
    std::string body;
    std::shared_ptr<Asker> asker;  // null: all pages hear the answer, but no page hears a refusal
    bool isOrder = false;          // costs or gives something: never sent twice
    int ticket = 0;                // the question's id; stays the same when the question is sent again
    double sent = 0;               // seconds by the steady clock
    bool isOvertaken = false;      // a later question was answered first
};

// Whether pages hear this message even if it answers no open question. Any other message that answers
// none is a duplicate, which pages ignore.
bool comesUnasked(e_command message);

struct Answered {
    Question question;
    bool isRefused = false;
    bool isLast = true;  // false: another message of this answer follows
};

class OpenQuestions {
public:
    OpenQuestions() { m_open.reserve(kMany); }
    void add(Question question);
    // The question that a message answers; empty if the message came unasked, or is a duplicate.
    std::optional<Answered> answeredBy(e_command message, std::string_view body);
    std::size_t size() const { return m_open.size(); }
    const std::vector<Question>& all() const { return m_open; }
    bool has(e_command command) const { return std::ranges::count(m_open, command, &Question::command) > 0; }
    std::vector<Question> takeAll();

private:
    void forgetOld();

    static constexpr std::size_t kMany = 128;  // so many questions fit without allocating memory
    std::vector<Question> m_open;
};
