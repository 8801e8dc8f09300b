// Registers the hooks by which other screens open the box of tasks and the panel with a new player's gifts.
#pragma once

void registerTasks();
