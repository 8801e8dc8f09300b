// Lies over the title while newer resources are looked for, fetched and installed and the tables are read
// again.
#pragma once

#include "Classes/core/names.h"
#include "Classes/screens/login/ResourceUpdater.h"
#include "engine/designer.h"
#include "engine/label.h"
#include "engine/sprite.h"
#include "share/include/TableSet.h"

// The title scene.
struct UpdateResourceDelegate {
    virtual ~UpdateResourceDelegate() = default;
    virtual void enableAllBtns(bool enabled) = 0;
    virtual void onUpdateError(ErrorCode code) = 0;
    virtual void onUpdateSuccess() = 0;  // installed, or nothing to install
    virtual void reloadResourceCompleteCallback() = 0;
};

class UpdateResourceLayer : public Layer, public DesignerOwner, public ResourceUpdaterDelegate {
public:
    explicit UpdateResourceLayer(UpdateResourceDelegate& delegate) : m_delegate(delegate), m_updater(*this) {}
    bool init() override;
    void bind(Bindings& file) override;

    // Asks for a newer package, and the player where it costs him something.
    void checkUpdate();
    // Reads all tables again, without stopping a frame.
    void reloadConfigAndPictures();

    // --- ResourceUpdaterDelegate
    void onError(ErrorCode code) override;
    void onProgress(int percent, std::uint32_t size) override;
    void onSuccess() override;
    void setResourceUpTip(const std::string& text) override;

private:
    void checkNetwork();
    void updateResource();
    void declined();
    void addNewFolderToSearchPath();
    void showLoadingAnimate();
    using TableSetPointer = std::unique_ptr<TableSet>;
    void tablesLoaded(TableSetPointer tables);

    UpdateResourceDelegate& m_delegate;
    Ref<Node> m_panel;
    Ref<TextLabel> m_progressText;
    Ref<Sprite> m_progressBar;
    ResourceUpdater m_updater;
    PostBox m_posts;
    std::jthread m_reload;
};
