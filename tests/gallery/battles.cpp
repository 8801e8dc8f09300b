// The gallery's page of battles: one on a stage, one against another player, and a replay of the last one.
// The page starts a local server for the battles.
#include "tests/gallery/battles.h"

#include "Classes/battle/Battle.h"
#include "Classes/battle/BattleRoad.h"
#include "Classes/core/LoginData.h"
#include "Classes/core/Rewards.h"
#include "Classes/core/TeamManager.h"
#include "Classes/core/state/BattleState.h"
#include "Classes/net/Send.h"
#include "Classes/net/records/PlayerRecords.h"
#include "engine/control_button.h"
#include "engine/director.h"
#include "localserver/LocalServer.h"
#include "tests/gallery/gallery.h"

namespace {

// Runs battles against a local server through the client's normal network path. A button press
// stores a request in `Fights`, which connects and logs in if needed, asks for the player's data,
// and then restores the player's cards and team before sending the request. The battle record
// comes back through the observer callbacks, which clear the stored request and open the battle
// scene. When a battle ends, the gallery opens again at its last page.
constexpr std::uint32_t kStage = 10100102;

// Starts the battles. `ask` connects and logs in first, unless this is already done.
class Fights : public IEventObserver {
public:
    // The instance is created at the first press of a button, and the server with it, so merely
    // opening the page starts neither. It is not deleted, so the observer pointer given to the
    // client stays valid.
    static Fights& get() {
        static auto* const instance = new Fights;
        return *instance;
    }
    // With data and connection present the battle is requested at once. Otherwise the login reply
    // requests the data, and the data's callback calls `begin`.
    void ask(std::function<void()> question) {
        m_ask = std::move(question);
        if (m_data.isComplete() && SocketClient::GetInstance()->isConnectToServer())
            return begin();
        if (SocketClient::GetInstance()->changeTo("127.0.0.1", m_server.port()))
            send(e_command::login, Login{.account = "gallery", .serverId = "1"});
        else
            ShowLightweightNotification("No server", 1);
    }
    void rival() {
        for (const auto& [id, player] : m_server.world()->players)
            if (player.account.empty())
                g_pvp_enemy_id = static_cast<int>(id);
        BeginPVPBattle(*engine::director().runningScene(), {});
    }
    void again() {
        if (g_battle_info.rounds.empty())
            return ShowLightweightNotification("Nothing has been fought yet");
        startReplay(g_battle_info, backToGallery);
    }

    void OnLoginCallBack(LoginResult& reply) override {
        if (reply.result == 0)
            m_data.request();
    }
    void OnBattleInfoCallBack(BattleProgress& record) override {
        // Taking the request out first means that a record nobody here asked for never reaches
        // `EndBattle`.
        if (std::exchange(m_ask, nullptr) && EndBattle(record) == 0)
            fightStage();
    }
    void OnPVPBattleInfoCallBack(BattleProgress& record) override {
        if (!std::exchange(m_ask, nullptr))
            return;
        EndPVPBattle(record);
        fightPlayer();
    }

private:
    Fights()
        : m_data(LoginData::known, [this] {
              m_team = *g_team_manager.getTeamByType(TEAM_PVE);
              // The cards are copied because `openGallery` turns the player into the sample
              // player. A member whose card is not found is left out.
              for (const auto& member : m_team.members)
                  if (const CardData* const card = my_card_data_manager.GetByID(member.cardId))
                      m_cards.push_back(*card);
              begin();
          }) {
        m_server.world()->everybodyIsKnown = true;
        SocketClient::GetInstance()->addObserver(this);
    }
    void begin() {
        gainCards(m_cards);  // the other pages have replaced the player's cards by samples
        setBattleFormation(m_team);
        // The request stays stored after this call, as the callbacks use it to recognise the
        // awaited record.
        m_ask();
    }
    // Relies on the battles being the last entry of `galleryPages()`.
    static void backToGallery() { openGallery(galleryPages().size() - 1); }
    static void fightStage() { startStageBattle({.won = backToGallery}); }
    static void fightPlayer() {
        // The whole state is replaced before the scene opens, so nothing from an earlier battle
        // remains in it.
        battleState() = {.pvpFinished =
                             [] {
                                 battleState().result = g_battle_info;
                                 showOverField(SCENE_BATTLE_WIN);
                             },
                         .resultFinished = backToGallery};
        JumpScene(SCENE_PVP_BATTLE);
    }

    LocalServer m_server;
    OneTeam m_team;
    std::vector<CardData> m_cards;
    LoginData m_data;
    std::function<void()> m_ask;  // requests the battle; empty once the record has come
};

}  // namespace

void showBattles(Layer& page) {
    const struct {
        const char* title;
        std::function<void()> start;
    } kBattles[] = {{"A stage",
                     [] {
                         Fights::get().ask([] {
                             g_selected_battle_id = kStage;
                             BeginBattle(*engine::director().runningScene(), kStage, 0, {});
                         });
                     }},
                    {"A rival", [] { Fights::get().ask([] { Fights::get().rival(); }); }},
                    {"Again", [] { Fights::get().again(); }}};
    // The buttons stand at y 700, 580 and 460.
    float y = 700;
    for (const auto& [title, start] : kBattles) {
        const auto button = ControlButton::make(title, "Helvetica-Bold", 40);
        button->setPosition(320, y);
        button->onClick(start);
        page.addChild(button);
        y -= 120;
    }
}
