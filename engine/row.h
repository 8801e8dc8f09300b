// Sets its children side by side, so that a number follows its caption in any language.
//
// Visible, non-empty children stand in drawing order, centred on one line, `gap` apart. The row is as large
// as they are, so its anchor decides where it grows: 0 to the right, 0.5 both ways, 1 to the left.
#pragma once

#include "engine/node.h"

namespace engine {

class Row : public Node {
public:
    Row();
    float gap() const { return m_gap; }
    void setGap(float gap) { m_gap = gap; }
    Size contentSize() const override;
    void visit(Canvas& canvas) override;
    void update(float) override { layOut(); }

private:
    void layOut();
    float m_gap = 8;
};

}  // namespace engine
