package q_nine;

import java.io.IOException;
import java.io.Reader;
import java.io.Writer;
import java.nio.channels.FileChannel;
import java.nio.charset.StandardCharsets;
import java.nio.file.Files;
import java.nio.file.Path;
import java.nio.file.StandardCopyOption;
import java.nio.file.StandardOpenOption;
import java.nio.file.attribute.FileAttribute;
import java.nio.file.attribute.PosixFilePermissions;
import java.util.Properties;

/** The device's key-value store: one file in the game's own folder, replaced whole at each write. */
final class Store {
    // Only the owner may read the file: the device's id is the login of a player without an account.
    private static final FileAttribute<?> FOR_ITS_OWNER =
            PosixFilePermissions.asFileAttribute(PosixFilePermissions.fromString("rw-------"));

    private final Path file;
    private final Properties values = new Properties();
    private boolean exists;
    private boolean isSaved;  // the file holds all values

    Store(Path file) {
        this.file = file;
        try (Reader reader = Files.newBufferedReader(file, StandardCharsets.UTF_8)) {
            values.load(reader);
            exists = true;
        } catch (IOException | IllegalArgumentException missingOrDamaged) {
            exists = false;
        }
        isSaved = exists;
    }

    synchronized boolean exists() {
        return exists;
    }

    synchronized String read(String key) {
        return values.getProperty(key);
    }

    synchronized boolean write(String[] keys, String[] texts) {
        for (int i = 0; i < keys.length; ++i) {
            isSaved &= texts[i].equals(values.setProperty(keys[i], texts[i]));
        }
        if (isSaved) {
            return true;
        }
        Path fresh = file.resolveSibling(file.getFileName() + ".new");
        try {
            Files.createDirectories(file.getParent());
            Files.deleteIfExists(fresh);
            Files.createFile(fresh, FOR_ITS_OWNER);
            try (Writer writer = Files.newBufferedWriter(fresh, StandardCharsets.UTF_8)) {
                values.store(writer, null);
            }
            try (FileChannel written = FileChannel.open(fresh, StandardOpenOption.WRITE)) {
                written.force(true);  // the new file is on the disk before it replaces the old one
            }
            Files.move(fresh, file, StandardCopyOption.REPLACE_EXISTING, StandardCopyOption.ATOMIC_MOVE);
            exists = isSaved = true;
            return true;
        } catch (IOException problem) {
            Device.log("store: cannot be written: " + problem.getMessage());
            return false;
        }
    }
}
