// Connects the tasks with the screens that open them.
#pragma once

void registerTasks();
