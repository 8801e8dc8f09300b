package q_nine;

/** What the platform may ask and tell the running game. */
public final class GameUtil {
    private GameUtil() {}

    public static native void endDirector();

    public static native void gameLogout();

    public static native int getServerId();

    public static native void showSocialShare();

    public static native void bindSinaWeiboResult(boolean bound);

    public static native void shareResult(boolean shared, String problem);

    public static native void updateTokenState(String token, int expiry);

    public static native String getServerName();

    public static native int getRoleId();

    public static native int getVipLevel();

    public static native String getRoleName();

    public static native int getRoleLevel();
}
