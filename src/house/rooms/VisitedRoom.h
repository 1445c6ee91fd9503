// A side room while Tovik is its guest. He ends his walk and introduces those who live there; left alone they pass the
// time, and a tap on one of them breaks off the introduction and puts the pastime off. The template has the nodes
// "Wall", "Floor" and "BottomPanel", a "PhotoFrame" on the wall, Residents, and things to tap:
//
//     <Toy state="Plant_Tap" sounds="a; b" blocks="1" calms="2" once="yes"/>
//
// beside a Button. The state of its machine is played (without one it bounces) with one of the sounds, and input rests
// for `blocks` seconds. With `calms` the room stops to watch, for the sound and so many seconds more.
#pragma once

#include "house/rooms/Resident.h"
#include "house/rooms/Scene.h"
#include "house/rooms/TovikRoomAnimations.h"

namespace abacoro::house {

class Toy;

class VisitedRoom : public CharacterManager {
protected:
    struct Plan {
        PresentRoom room;
        const char* walkEnds; // Tovik's clip
        float panelAfter;     // seconds from his arrival
        float pastimeAfter;   // seconds from the end of the introduction
        float leastPause;     // seconds from a tap on a figure to the pastime
        const char* photo;    // the picture that he has something to tell about
        Beat tale;
        float pauseAfterTale;
    };
    explicit VisitedRoom(Plan plan) : plan_(std::move(plan)) {}

    void created() override;
    void started() override { SetScalePosAccrodingToResolution(); }
    virtual void SetScalePosAccrodingToResolution();
    virtual void arrive(float walkingTime);
    virtual Scene introduction() = 0;
    // What they do when nobody has tapped for a while. It ends with `resumeAfter`.
    virtual Routine pastime() = 0;
    // Ends introduction and pastime: all stand about, and nobody speaks.
    virtual void calmDown();

    // From when he has come to rest until he sets off again.
    bool hasGuest() const { return itemsClickable_; }
    // Whether a thing may answer now. If so, input rests that long.
    bool takesTap(float blocks) const;
    // The pastime gives way to a thing that was tapped; the introduction does not.
    void watchFor(float seconds);
    void resumeAfter(float seconds);

private:
    Routine introduce(float delay);
    Routine SetIDleAnimation();
    void leave();
    void OnChacterButtonClick(const std::string& name);
    void OnClickonPhotoFrame();
    void onToy(Toy& toy);
    void refuseFiguresFor(float seconds);

    const Plan plan_;
    Child<Node> wall_{this, "Wall"};
    Child<Node> floor_{this, "Floor"};
    Child<Node> panel_{this, "BottomPanel"};
    Child<Button> frame_{this, "Wall/PhotoFrame"};
    bool itemsClickable_ = false, isIntroducing_ = false, _Characterisclickable = true;
};

} // namespace abacoro::house
