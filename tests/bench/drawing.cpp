// Measures sprites (compared with the platform's own renderer), layouts, labels, lists, and a still scene.
#include <GLES2/gl2.h>
#include <SDL.h>

#include <chrono>
#include <limits>

#include "engine/designer.h"
#include "engine/director.h"
#include "engine/label.h"
#include "engine/sprite.h"
#include "engine/table_view.h"
#include "engine/window.h"
#include "tests/bench/figures.h"
#include "tests/bench/pixelless.h"

using namespace engine;

namespace {

// Measures drawing in two ways. Sprites, layouts and labels run as benchmarks in timed loops,
// while the flung list and the still scene step through frames themselves and return one number.
// Our sprites and the rival's take file, count and places from the same Pictures, so both draw the
// same scene. The benchmarks with a window reset the director before the window goes, so the next
// one starts without the old scene.
struct Pictures {
    const char* file;
    int count;
    // Scatters the pictures, but the same way in each run: number 1 is at (239, 217). The product
    // must fit an int, which holds up to i = 20505, so a count of 10,000 is fine.
    Point at(int i) const {
        return {static_cast<float>(i * 7919 % 640), static_cast<float>(i * 104729 % 1136)};
    }
};
constexpr Pictures kLarge{"card_image_h001.png", 1000}, kSmall{"card_icon_star.png", 10'000};

void ourSprites(benchmark::State& state, const Pictures& pictures) {
    const auto window = openWindow("bench", kDesignSize, true);
    auto scene = create<Scene>();
    for (int i = 0; i < pictures.count; ++i) {
        const auto sprite = Sprite::fromFile(pictures.file);
        sprite->setPosition(pictures.at(i));
        scene->addChild(sprite);
    }
    director().run(scene);
    // The first frame isn't timed, since it may include work that is done only once, such as
    // loading the texture.
    director().frame(0);
    glFinish();
    for (auto _ : state) {
        director().frame(0);
        // Waits until the drawing is done. Without it, only the time to hand over the commands
        // would be measured.
        glFinish();
    }
    resetDirector();
}

void rivalSprites(benchmark::State& state, const Pictures& pictures) {
    // Both hints must be set early: SDL reads the driver when it creates the renderer, and the
    // scale quality when it creates the texture.
    SDL_SetHint(SDL_HINT_RENDER_DRIVER, "opengles2");
    SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear");
    SDL_Window* const window =
        SDL_CreateWindow("rival", 0, 0, 640, 1136, SDL_WINDOW_HIDDEN | SDL_WINDOW_OPENGL);
    SDL_Renderer* const renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED);
    auto image = readImage(pictures.file);
    if (!renderer || !image) {
        state.SkipWithError("no renderer");
        return;
    }
    SDL_Texture* const texture = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ABGR8888,
                                                   SDL_TEXTUREACCESS_STATIC, image->width, image->height);
    // Four bytes a pixel, so a row takes width * 4 bytes.
    SDL_UpdateTexture(texture, nullptr, image->pixels.data(), image->width * 4);
    // A new texture doesn't blend by default; without this, the rival would skip the work of
    // transparency and the comparison would be unfair.
    SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
    const auto draw = [&] {
        SDL_RenderClear(renderer);
        for (int i = 0; i < pictures.count; ++i) {
            const Point at = pictures.at(i);
            // SDL places a picture by its top left corner, so half its size is taken off to put
            // its middle at the point.
            const SDL_FRect place{at.x - static_cast<float>(image->width) / 2,
                                  at.y - static_cast<float>(image->height) / 2,
                                  static_cast<float>(image->width), static_cast<float>(image->height)};
            SDL_RenderCopyF(renderer, texture, nullptr, &place);
        }
        SDL_RenderPresent(renderer);
        glFinish();
    };
    // One untimed frame, as for our own sprites.
    draw();
    for (auto _ : state)
        draw();
    SDL_DestroyTexture(texture);
    SDL_DestroyRenderer(renderer);
    SDL_DestroyWindow(window);
}

void layout(benchmark::State& state, bool cached) {
    // Reads the file once before timing, so that the cached case finds it known from its first
    // pass on.
    readDesignerFile("home_popup_box.xml");
    for (auto _ : state) {
        if (!cached)
            forgetDesignerFiles();
        benchmark::DoNotOptimize(readDesignerFile("home_popup_box.xml").get());
        // Within the loop, so that clearing away the dropped nodes is part of the time and they
        // don't pile up over the passes.
        destroyDropped();
    }
}

void labels(benchmark::State& state) {
    const auto window = openWindow("bench", kDesignSize, true);
    for (auto _ : state) {
        auto scene = create<Scene>();
        // Takes 26 different letters in turn, in rows of 60: label 61 is a "j" at (10, 30).
        // Building the labels is timed along with drawing them.
        for (int i = 0; i < 2000; ++i) {
            auto label = TextLabel::make(std::string(1, static_cast<char>('a' + i % 26)), "Arial", 20);
            label->setPosition(static_cast<float>(i % 60) * 10, static_cast<float>(i / 60) * 30);
            scene->addChild(label);
        }
        director().replace(scene);
        director().frame(0);
    }
    resetDirector();
}

struct Rows : Object, TableDataSource {
    int numberOfCells(TableView&) override { return 1000; }
    Size cellSize(TableView&) override { return {600, 100}; }
    // Takes a free cell if the table has one, else makes a new one. A used cell still holds its
    // former row, so it is emptied before the new layout goes in. If the layout can't be read, the
    // cell stays empty.
    Ref<TableCell> cellAt(TableView& table, int index) override {
        auto cell = table.freeCell();
        if (!cell)
            cell = create<TableCell>();
        cell->removeAllChildren();
        // Counts the rows asked for, not the cells created; flungList uses it to tell whether the
        // list skipped any.
        ++built;
        struct Server : DesignerOwner {
            Ref<Label> name;
            void bind(Bindings& file) override { file.member("name", name); }
        } row;
        if (const auto root = readDesignerFile("select_the_server_item.xml", &row)) {
            if (row.name)
                row.name->setText("Row " + std::to_string(index));
            cell->addChild(root);
        }
        return cell;
    }
    int built = 0;
};

// The longest frame, in milliseconds, while a list scrolls quickly from end to end; infinite if the list
// skips rows.
double flungList() {
    const PixellessStage stage;
    auto rows = create<Rows>();
    auto scene = create<Scene>();
    auto list = create<TableView>(rows.get(), Size{600, 900});
    scene->addChild(list);
    list->reloadData();
    director().run(scene);
    director().frame(0);
    double longest = 0;
    // 400 steps of 250 make 100,000, the height of 1,000 rows of 100. Each frame moves the list by
    // two and a half rows.
    for (int i = 0; i < 400; ++i) {
        // Started before the offset changes, so rows built by the scrolling itself count as part
        // of the frame.
        const auto start = std::chrono::steady_clock::now();
        list->setOffset({0, list->offset().y + 250});
        director().frame(1.0 / 60);
        longest = std::max(
            longest,
            std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
    }
    // Fewer than 1,000 rows asked for means that some never appeared, and a fast time would then
    // prove nothing.
    return rows->built < 1000 ? std::numeric_limits<double>::infinity() : longest;
}

double stillScene() {
    const auto window = openWindow("bench", kDesignSize, true);
    auto scene = create<Scene>();
    if (const auto root = readDesignerFile("home_popup_box.xml"))
        scene->addChild(root);
    director().run(scene);
    // Ten frames to settle, so that what is allocated only at the start isn't counted.
    for (int i = 0; i < 10; ++i)
        director().frame(1.0 / 60);
    const long before = allocations();
    for (int i = 0; i < 100; ++i)
        director().frame(1.0 / 60);
    // The mean over 100 frames, so even one allocation among them gives 0.01 and misses the goal
    // of 0.
    const double each = static_cast<double>(allocations() - before) / 100;
    resetDirector();
    return each;
}

const bool registered = [] {
    const auto add = [](const char* name, auto run) {
        benchmark::RegisterBenchmark(name, run)->Unit(benchmark::kMillisecond)->MinTime(0.1)->Repetitions(5);
    };
    add("large", [](benchmark::State& state) { ourSprites(state, kLarge); });
    add("small", [](benchmark::State& state) { ourSprites(state, kSmall); });
    add("large_rival", [](benchmark::State& state) { rivalSprites(state, kLarge); });
    add("small_rival", [](benchmark::State& state) { rivalSprites(state, kSmall); });
    add("layout", [](benchmark::State& state) { layout(state, true); });
    add("layout_parsed", [](benchmark::State& state) { layout(state, false); });
    add("labels", labels);
    ratio("1,000 large sprites: time beside the platform's", "large", "large_rival", Goal::atMost, 1.05);
    // Here the rival comes first, so a higher number is better for us: 14 ms against our 10 gives
    // 1.4. For the large sprites our time comes first, and lower is better.
    ratio("10,000 small sprites: times as fast", "small_rival", "small", Goal::atLeast, 1.4);
    ratio("a known layout: time beside reading it", "layout", "layout_parsed", Goal::atMost, 0.5);
    figure("2,000 labels built and drawn, ms", Goal::atMost, 50, [] { return seconds("labels") * 1000; });
    // The limit is one frame at 60 frames a second, about 16.7 ms.
    figure("1,000 rows flung: longest frame, ms", Goal::atMost, 1000.0 / 60, flungList);
    figure("a still scene: allocations a frame", Goal::atMost, 0, stillScene);
    return true;
}();

}  // namespace
