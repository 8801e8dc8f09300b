// The layer over the title that checks for newer resources, installs them and reloads all tables.
#pragma once

#include "Classes/core/names.h"
#include "Classes/screens/login/ResourceUpdater.h"
#include "engine/designer.h"
#include "engine/label.h"
#include "engine/sprite.h"
#include "share/include/TableSet.h"

// Implemented by the title screen.
struct UpdateResourceDelegate {
    virtual ~UpdateResourceDelegate() = default;
    virtual void enableAllBtns(bool enabled) = 0;
    virtual void onUpdateError(ErrorCode code) = 0;
    virtual void onUpdateSuccess() = 0;  // also when there was nothing to install
    virtual void reloadResourceCompleteCallback() = 0;
};

class UpdateResourceLayer : public Layer, public DesignerOwner, public ResourceUpdaterDelegate {
public:
    explicit UpdateResourceLayer(UpdateResourceDelegate& delegate) : m_delegate(delegate), m_updater(*this) {}
    bool init() override;
    void bind(Bindings& file) override;

    // Looks for a newer package. On a mobile network the player is asked before the download.
    void checkUpdate();
    // Reloads all tables on a thread of its own.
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
