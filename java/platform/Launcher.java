package platform;

import java.util.concurrent.CountDownLatch;
import java.util.concurrent.TimeUnit;

/** Starts the game: loads the native library, opens the renderer and runs frames until the game ends. */
public final class Launcher {
    private static final CountDownLatch ended = new CountDownLatch(1);
    private static volatile boolean isEnding;

    private Launcher() {}

    /** Launches the application. Later calls restore its pictures after the drawing context was lost. */
    static native void startRenderer(int width, int height);

    /** False once the game has ended. */
    static native boolean runFrame();

    public static void main(String[] arguments) {
        System.load(System.getProperty("game.library"));
        Runtime.getRuntime().addShutdownHook(new Thread(Launcher::endFrames));
        startRenderer(Integer.getInteger("game.width", 640), Integer.getInteger("game.height", 1136));
        while (!isEnding && runFrame()) {
            // the native side keeps the pace
        }
        ended.countDown();
        System.exit(0);
    }

    /** When the system ends the process, no frame may run while the native library is cleaned up. */
    private static void endFrames() {
        isEnding = true;
        try {
            ended.await(1, TimeUnit.SECONDS);
        } catch (InterruptedException late) {
            Thread.currentThread().interrupt();
        }
    }
}
