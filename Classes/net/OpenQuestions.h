// What has been asked and not been answered yet. Most answers come in the order of their questions. One that
// comes earlier passes over the older questions: they wait on, but not for ever, and take a refusal, which
// names no question, only when nothing else is open, and no answer at all when their page has gone.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "Classes/net/Command.h"

// Whoever wants an answer. The rooms above say who that is.
struct Asker {
    virtual ~Asker() = default;
    virtual bool isThere() const = 0;
};

struct Question {
    e_command command{};
    std::string body;
    std::shared_ptr<Asker> asker;  // null: the answer is for everybody, a refusal for nobody
    bool isOrder = false;          // costs or gives something: never sent twice
    int ticket = 0;                // which question it is, however often it is sent
    double sent = 0;               // when, by the steady clock
    bool isRepeated = false;
    bool isPassedOver = false;  // a younger one has been answered
};

// Whether the server also tells this without being asked. Any other answer that no question waits for has
// come twice.
bool comesUnasked(e_command message);

struct Answered {
    Question question;
    bool isRefused = false;
    bool isLast = true;  // false: more is to come
};

class OpenQuestions {
public:
    OpenQuestions() { m_open.reserve(kMany); }
    void add(Question question);
    // Which question a message answers; none: it came unasked.
    std::optional<Answered> answeredBy(e_command message, std::string_view body);
    std::size_t size() const { return m_open.size(); }
    const std::vector<Question>& all() const { return m_open; }
    std::vector<Question> takeAll();

private:
    void forgetOld();

    static constexpr std::size_t kMany = 128;  // more hardly ever wait: asking allocates nothing
    std::vector<Question> m_open;
};
