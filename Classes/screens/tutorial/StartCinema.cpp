// The opening as a picture book.
#include "Classes/screens/tutorial/StartCinema.h"

#include "Classes/ui/Screen.h"

namespace {

// Steps through twelve pictures by button presses and then jumps to the choice of the hero. The
// designer file supplies the pictures, the curtain and both buttons; the skip button jumps at
// once.
void chooseHero() {
    JumpScene(SCENE_CHOOSE_ROLE);
}

}  // namespace

bool StartCinema::init() {
    m_root = loadDesignerFile(*this, "opening_ccbi");
    return true;
}

void StartCinema::bind(Bindings& file) {
    // Names in the file count from 1: "animal_1" is `m_pictures[0]`.
    for (std::size_t i = 0; i < m_pictures.size(); ++i)
        file.member(formatText("animal_%d", i + 1), m_pictures[i]);
    file.member("curtain", m_curtain);
    file.button("clickCallback", [this] { nextStep(); });
    file.button("skipClickCallback", chooseHero);
}

void StartCinema::nextStep() {
    // The first twelve presses each show a picture; the thirteenth comes here.
    if (m_step == m_pictures.size())
        return chooseHero();
    // Stops the automatic change of pictures.
    StopAllAction_recursion(m_root);
    m_curtain->setVisible(false);
    for (std::size_t i = 0; i < m_pictures.size(); ++i)
        m_pictures[i]->setVisible(i == m_step);
    ++m_step;
}
