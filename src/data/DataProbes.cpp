// What another program may ask about the child who plays now.
#include <sstream>

#include "data/GameDataManager.h"
#include "stage/base/Probe.h"

namespace abacoro {
namespace {

const Probe setting{"setting", [](std::string_view name) {
                        return GameDataManager::GetPrefsValueString(std::string(name), "(no such setting)");
                    }};

// Another child plays from here on; one of a new name begins with a new document.
const Probe child{"child", [](std::string_view about) -> std::string {
                      GameDataManager& data = GameDataManager::Instance();
                      const std::string name(about);
                      return data.switchTo(name) || data.CreateNewStudent(name) ? "" : "no child can have this name";
                  }};

const Probe addChild{"add-child", [](std::string_view name) -> std::string {
                         return GameDataManager::Instance().CreateNewStudent(std::string(name)) ? "" : "it was refused";
                     }};

// A row, written as XML, joins the child's report.
const Probe reported{"reported", [](std::string_view row) -> std::string {
                         pugi::xml_node report = GameDataManager::StudentData->document_element().child("ReportData");
                         if (!report.append_buffer(row.data(), row.size())) return "this is no row";
                         GameDataManager::SaveStudentData();
                         return "";
                     }};

// Looks at the disk, not at the document in memory. What went wrong tells the child's report instead.
const Probe saved{"saved", [](std::string_view path) -> std::string {
                      const std::string file = GameDataManager::currentFile();
                      const auto document = XMLParser::ParseXML(file, XMLParser::FileLocation::PersistantResource);
                      if (!document) return "there is no document " + file;
                      try {
                          if (document->select_node(std::string(path).c_str())) return "";
                      } catch (const pugi::xpath_exception& wrong) {
                          return std::string("this is no path: ") + wrong.what();
                      }
                      std::ostringstream report;
                      for (const pugi::xml_node row : document->document_element().child("ReportData"))
                          row.print(report, "", pugi::format_raw);
                      return file + " has no such node; its report is: " + report.str();
                  }};

} // namespace
} // namespace abacoro
