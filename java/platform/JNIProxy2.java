package platform;

import java.io.IOException;
import java.net.NetworkInterface;
import java.net.SocketException;
import java.nio.file.Files;
import java.nio.file.Path;
import java.util.stream.Stream;
import q_nine.Device;

/** The second bridge class: names for the platform's records, shipped files, network state. */
public final class JNIProxy2 {
    private JNIProxy2() {}

    public static void setUserName(String name) {
        Device.log("stand-in: user name kept");
    }

    public static void setServerName(String name) {
        Device.log("stand-in: server name kept");
    }

    /** The shipped files, as paths below the asset folder. */
    public static String[] traverseAssets() {
        Path assets = Path.of(System.getProperty("game.assets", "assets"));
        try (Stream<Path> files = Files.walk(assets)) {
            return files.filter(Files::isRegularFile).map(file -> assets.relativize(file).toString()).sorted()
                .toArray(String[]::new);
        } catch (IOException missing) {
            return new String[0];
        }
    }

    /** 0: mobile, 1: fixed line, 2: none. The loopback counts, since a server may run on this very machine. */
    public static int checkNetStatus() {
        Integer told = Integer.getInteger("game.network");
        if (told != null) {
            return told;
        }
        try {
            return NetworkInterface.networkInterfaces().anyMatch(JNIProxy2::isUp) ? 1 : 2;
        } catch (SocketException problem) {
            return 2;
        }
    }

    private static boolean isUp(NetworkInterface network) {
        try {
            return network.isUp();
        } catch (SocketException problem) {
            return false;
        }
    }
}
