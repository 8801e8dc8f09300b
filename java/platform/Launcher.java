package platform;

/** Starts the game: loads the native library, opens the renderer and runs frames until the game ends. */
public final class Launcher {
    private Launcher() {}

    /** Launches the application. Later calls restore its pictures after the drawing context was lost. */
    static native void startRenderer(int width, int height);

    /** False once the game has ended. */
    static native boolean runFrame();

    public static void main(String[] arguments) {
        System.load(System.getProperty("game.library"));
        startRenderer(Integer.getInteger("game.width", 640), Integer.getInteger("game.height", 1136));
        while (runFrame()) {
            // the native side keeps the pace
        }
        System.exit(0);
    }
}
