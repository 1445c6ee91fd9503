// The board of the word problems: a book with a living picture on one page and its story on the other.
#pragma once

#include <string>
#include <vector>

#include "base/Stage.h"
#include "modes/column/wordproblem/Problems.h"
#include "stage/text/Text.h"
#include "stage/widgets/Controls.h"

namespace abacoro::column::wordproblem {

// Whom a story can be about. The template lists them inside <StoryBook>:
//     <object key="dog" template="…" sound="…" thing="…"/>
struct ObjectData {
    std::string key, objectTemplate, objectSound;
    std::string thing; // a picture of what its first story counts
};

class StoryBook : public Component {
public:
    std::vector<ObjectData> objectDatabaseList;
    std::vector<std::string> keys() const;
    Event<>& pictureTapped() const { return objectClickableButton->clicked; }

    // The book comes in, closed, with this object inside.
    void bring(const std::string& key);
    // It opens on the story. `levelPicture` names the things to count beneath the words, if there are to be any.
    void open(const std::string& story, const AnswerData& question, std::string_view levelPicture);
    // The object does what it can, with its sound. Tells how many seconds that takes.
    float act();
    // It closes and flies off, within a second.
    void putAway();

    void read(const Attributes& attributes) override;

private:
    void write(const std::string& story);
    void showThings(std::string_view levelPicture);

    ObjectData currentObject;
    Ref<Node> currentObjectInstance;
    Child<Node> ObjectsParent{this, "PicturePage/ObjectsParent"};
    Child<Node> window_{this, "PicturePage/ObjectsParent/Window"};
    Child<Button> objectClickableButton{this, "PicturePage/ObjectsParent/Button"};
    Child<Node> page_{this, "PicturePage"};
    Child<Text> questionText{this, "QuestionPanel/Words/questionText"};
    Child<Node> things_{this, "QuestionPanel/Things"};
};

} // namespace abacoro::column::wordproblem
