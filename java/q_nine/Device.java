package q_nine;

import java.io.IOException;
import java.net.HttpURLConnection;
import java.net.URI;
import java.net.URLEncoder;
import java.nio.charset.StandardCharsets;
import java.nio.file.Path;
import java.util.UUID;

/** What the desktop has in place of a phone: an id, a store, a browser, reports of payments. */
public final class Device {
    private static final Path HOME = Path.of(System.getProperty("game.home", "."));
    private static final int PATIENCE = 5000;  // milliseconds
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

    /** Tells the game's server what this device's player has paid for. */
    static void tellPaid(String product) {
        String server = System.getProperty("game.payments", "http://127.0.0.1:8025/paid");
        try {
            HttpURLConnection call = (HttpURLConnection) URI.create(server + "?account=" + encoded(id())
                + "&product=" + encoded(product)).toURL().openConnection();
            call.setConnectTimeout(PATIENCE);
            call.setReadTimeout(PATIENCE);
            log("payment reported to the server, status " + call.getResponseCode());
            call.disconnect();
        } catch (IOException | IllegalArgumentException problem) {
            log("payment not reported to the server (" + problem.getMessage() + ")");
        }
    }

    private static String encoded(String text) {
        return URLEncoder.encode(text, StandardCharsets.UTF_8);
    }

    /** Opens a web page in the system's browser. Refuses addresses that are neither http nor https. */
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
