// Checks that a request has the record that the server reads.
#include "Classes/net/Send.h"

#include "Classes/net/MessageTable.h"
#include "engine/base/log.h"
#include "engine/base/text_format.h"

void requireRecord(e_command request, const std::type_info& record) {
    const bool hasBody = record != typeid(void);
    // Stands if the request has no row: then it passes without a body and fails with one. If it
    // has a row, sending no body requires an empty record type.
    bool isIt = !hasBody;
    visitRequests([&]<class R>(e_command one) {
        if (one == request)
            isIt = hasBody ? record == typeid(R) : std::is_empty_v<R>;
    });
    if (!isIt)
        engine::require(
            false, engine::formatText("request %d carries the record that MessageTable.h names", request));
}
