package q_nine;

import java.util.List;
import java.util.Locale;

/**
 * The services that the native core asks of its device. Purchase, platform login and sharing have no counterpart on
 * the desktop: they are stand-ins that record the call in the log and answer as if the player had agreed.
 */
public final class JNIProxy {
    /** The options list begins with the game's own rows: the settings and the guide. */
    private static final int GAME_ROWS = 2;
    private static final List<String> MENU = List.of("Write to us", "Meet other players", "Your accounts");
    private static final List<String> MENU_PICTURES =
        List.of("guide_feedback.png", "guide_community.png", "guide_accounts.png");
    private static final String COMMUNITY = System.getProperty("game.community", "http://127.0.0.1:8025/notice");

    private static boolean loggedIn;
    private static boolean weiboBound;
    private static String payResult = "";
    private static String editBoxText = "";
    private static String shownPage = "";
    private static String sharedText = "";

    private JNIProxy() {}

    private static void standIn(String what) {
        Device.log("stand-in: " + what);
    }

    // --- device

    public static int getScreenWidth() {
        return Integer.getInteger("game.width", 640);
    }

    public static int getScreenHeight() {
        return Integer.getInteger("game.height", 1136);
    }

    public static String getDeviceID() {
        return Device.id();
    }

    public static String getVersion() {
        return System.getProperty("game.version", "1.0");
    }

    /** False: the device doesn't update the game itself, so the game tells the player to install the new version. */
    public static boolean checkVersion() {
        return false;
    }

    public static String getBgPngName() {
        return "title.png";
    }

    // --- key-value store

    public static boolean isDBExist() {
        return Device.store().exists();
    }

    public static boolean saveDatasToSqlite(String[] keys, String[] values) {
        return keys.length == values.length && Device.store().write(keys, values);
    }

    public static boolean saveDataToSqlite(String key, String value) {
        return Device.store().write(new String[] {key}, new String[] {value});
    }

    public static String readDataFromSqlite(String key) {
        return Device.store().read(key);
    }

    // --- web pages

    /** The desktop has no web view: the game shows the page's text itself, and only the address is kept. */
    public static synchronized void showWebView(String addressAndPlace) {
        shownPage = addressAndPlace.split(",,")[0];
        standIn("web view shows " + shownPage);
    }

    public static synchronized void closeWebView() {
        standIn("web view closed");
        shownPage = "";
    }

    /** Empty while no view is open. */
    public static synchronized String shownPage() {
        return shownPage;
    }

    public static void CallWebPage(String address) {
        Device.openPage(address);
    }

    // --- platform account

    public static boolean isLogin() {
        return loggedIn;
    }

    /** Succeeds at once and, as a platform would, reports the login on another thread. */
    public static void login() {
        standIn("platform login");
        loggedIn = true;
        new Thread(SocketUtil::callCheckVersion, "platform login").start();
    }

    /** Empty: the game then uses the device id. */
    public static String GetThirdPartyPlatformUserUin(boolean whole) {
        return "";
    }

    public static void saveUserInfo(String info) {
        standIn("user info kept");
    }

    public static void createRole() {
        standIn("role created");
    }

    public static void levelUp(int level) {
        standIn("level " + level + " reached");
    }

    public static void otherMenu() {
        standIn("platform menu");
    }

    public static void enterFeedBack() {
        standIn("feedback page");
        Device.openPage(COMMUNITY);
    }

    public static void enterAppBBS() {
        standIn("community page");
        Device.openPage(COMMUNITY);
    }

    // --- purchase

    public static String formatPrice(float amount) {
        return String.format(Locale.ROOT, "$%.2f", amount);
    }

    /**
     * Stands in for the platform's payment window: nothing is charged, but the game's server is told of a payment.
     * The game calls this twice for a purchase: first with the product, which pays, then with the server's order
     * number and no product, which does nothing here.
     */
    public static void purchaseInThirdPlatform(String order) {
        standIn("purchase; nothing is charged");
        String[] parts = order.split(",,", -1);
        if (parts.length > 1 && !parts[1].isEmpty()) {
            new Thread(() -> Device.tellPaid(parts[1]), "payment").start();
        }
    }

    public static void zephMorePay() {
        standIn("more ways to pay");
    }

    public static synchronized String getPayResult() {
        return payResult;
    }

    public static synchronized void setPayResult(String result) {
        payResult = result;
    }

    // --- rows that the device adds to the options list; the row numbers include the game's own rows

    public static int numberOfCellsInTableView() {
        return GAME_ROWS + MENU.size();
    }

    private static String rowOf(List<String> rows, int row) {
        int own = row - GAME_ROWS;
        return own >= 0 && own < rows.size() ? rows.get(own) : null;
    }

    public static String tableCellStringAtIdx(int row) {
        return rowOf(MENU, row);
    }

    public static String tableCellPicAtIdx(int row) {
        return rowOf(MENU_PICTURES, row);
    }

    public static void tableCellTouched(int row) {
        switch (row - GAME_ROWS) {
            case 0 -> enterFeedBack();
            case 1 -> enterAppBBS();
            case 2 -> GameUtil.showSocialShare();
            default -> { }
        }
    }

    // --- sharing

    public static boolean hasWeibo() {
        return true;
    }

    public static synchronized boolean isBindSinaWeibo() {
        return weiboBound;
    }

    public static void bindSinaWeibo() {
        standIn("social account bound");
        synchronized (JNIProxy.class) {
            weiboBound = true;
        }
        new Thread(() -> tellBound(true), "social account").start();
    }

    public static void unBindSinaWeibo() {
        standIn("social account unbound");
        synchronized (JNIProxy.class) {
            weiboBound = false;
        }
        new Thread(() -> tellBound(false), "social account").start();
    }

    private static void tellBound(boolean bound) {
        try {
            GameUtil.bindSinaWeiboResult(bound);
        } catch (UnsatisfiedLinkError noGame) {
            standIn("nobody to tell");
        }
    }

    public static void shareSinaWeibo(String text) {
        share(text);
    }

    public static void shareFB(String text) {
        share(text);
    }

    private static void share(String text) {
        standIn("shared a text of " + text.length() + " characters");
        synchronized (JNIProxy.class) {
            sharedText = text;
        }
        new Thread(JNIProxy::tellShared, "share").start();
    }

    /** Without the game, as in tests, there is no native function to call. */
    private static void tellShared() {
        try {
            GameUtil.shareResult(true, "");
        } catch (UnsatisfiedLinkError noGame) {
            standIn("nobody to tell");
        }
    }

    /** The text that was shared last, for tests. */
    public static synchronized String sharedText() {
        return sharedText;
    }

    public static void startFBCommunity() {
        enterAppBBS();
    }

    // --- the native text box: on the desktop the player types into the game's own fields, so no box opens

    public static void showEditBox(double x, double y, String style, int color, int length) {
        setEdigBoxText("");
    }

    public static void removeEditBox() {}

    public static synchronized void setEdigBoxText(String text) {
        editBoxText = text;
    }

    public static synchronized String getEditBoxText() {
        return editBoxText;
    }
}
