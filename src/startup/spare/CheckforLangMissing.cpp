// For authors: <CheckforLangMissing languagecode="EN, FR, DE"/> holds a list of languages against "Locale.xml", and
// names in the log those that only one of the two has.
#include <algorithm>
#include <set>

#include "content/locale/LocaleManager.h"
#include "stage/base/Log.h"
#include "stage/base/Reading.h"
#include "stage/scene/Template.h"

namespace abacoro::startup {
namespace {

class CheckforLangMissing : public Component {
public:
    void read(const Attributes& attributes) override {
        std::string codes = uppered(attributes.text("languagecode"));
        std::ranges::replace(codes, ',', ' ');
        for (const auto& code : wordsOf(codes)) languagecode_.emplace(code);
    }

protected:
    void started() override { checkformissinglang(); }

private:
    void checkformissinglang() const {
        std::set<std::string> alone = languagecode_;
        for (const Locale& locale : LocaleManager::Instance().locales)
            if (alone.erase(locale.languageLocale) == 0) alone.insert(locale.languageLocale);
        std::string missing;
        for (const std::string& code : alone) missing += " " + code;
        if (!missing.empty()) log("languages that only one list has:" + missing);
    }

    std::set<std::string> languagecode_;
};

const ComponentType<CheckforLangMissing> type{"CheckforLangMissing"};

} // namespace
} // namespace abacoro::startup
