package q_nine;

import java.io.IOException;
import java.nio.file.Path;
import java.util.UUID;

/** What the desktop has in place of a phone: a folder, a store, a browser. */
public final class Device {
    private static final Path HOME = Path.of(System.getProperty("game.home", "."));
    private static final Store STORE = new Store(HOME.resolve("store.properties"));

    private Device() {}

    static Store store() {
        return STORE;
    }

    public static void log(String line) {
        System.err.println("[java] " + line);
    }

    /** A random id, made once and kept in the store. */
    static synchronized String id() {
        String id = STORE.read("device_id");
        if (id == null) {
            id = UUID.randomUUID().toString();
            STORE.write(new String[] {"device_id"}, new String[] {id});
        }
        return id;
    }

    /** Web pages open in the system's browser; anything but http and https is refused. */
    static void openPage(String address) {
        if (!address.startsWith("https://") && !address.startsWith("http://")) {
            log("web page refused: not an http address");
            return;
        }
        String browser = System.getProperty("game.browser", "xdg-open");
        try {
            new ProcessBuilder(browser, address).redirectErrorStream(true)
                .redirectOutput(ProcessBuilder.Redirect.DISCARD).start();
        } catch (IOException problem) {
            log("web page: no browser here (" + problem.getMessage() + ")");
        }
    }
}
