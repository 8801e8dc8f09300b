// Registers the hooks by which other screens open the tasks.
#pragma once

void registerTasks();
