package q_nine;

/** Calls of the platform's login into the native core. */
public final class SocketUtil {
    private SocketUtil() {}

    public static native void sendSdkToken(String code, String platform);

    public static native void callCheckVersion();
}
