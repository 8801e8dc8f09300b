// Small developer tests of single services: layouts, lists, requests, XML, and the platform's texts.
#pragma once

#include <string>

#include "Classes/ui/Q9_tableView.h"
#include "engine/label.h"

class TechDemoCCB : public Layer {
public:
    bool init() override;
};

class TechDemoTable : public Layer, public TableDataSource, public TableDelegate {
public:
    bool init() override;
    int numberOfCells(TableView&) override { return 20; }
    Size cellSize(TableView&) override { return {60, 60}; }
    Ref<TableCell> cellAt(TableView& table, int index) override;
    void cellTouched(TableView& table, TableCell& cell, bool outOfView) override;

private:
    void showTableView();
    void removeTabelView();
    Ref<Q9_tableView> m_tableView;
};

class TechDemoNetScene : public Layer {
public:
    bool init() override;

private:
    void sendMessage();
    int m_sent = 0;
    Ref<TextLabel> m_count;
};

class TechDemoXMLScene : public Layer {
public:
    bool init() override;

private:
    // Returns a report: the type of each element, then the texts of its children, one a line.
    static std::string parseXML(const std::string& file);
};

class TechDemoMultiLanguage : public Layer {
public:
    bool init() override;
};
