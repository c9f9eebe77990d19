#include "platform/display/testing/UiDriver.h"
#include "platform/display/tree/Stage.h"
#include "tools/gallery/Gallery.h"

#include <gtest/gtest.h>

TEST(Gallery, AnswersClicksOnEveryPage) {
    qm::Gallery::loadSkins();
    auto stage = make<Stage>(1920, 1080);
    stage->add(make<qm::Gallery>());
    UiDriver driver(stage);
    driver.run(R"(
        click main0
        expect heard main0
        click mask1
        expect heard mask1
        click textTab.item2
        expect heard "textTab 2"
        click complexTab.item0
        expect heard "complexTab 0"
        click baseTab.item1
        expect heard "baseTab 1"
        click next
        expect heard "slice 1"

        click tabs.item1
        click paged.btnNextPage
        expect paged.txtPage "2/3"
        click paged.item2
        expect heard "paged 7"
        drag scrollV.slider.cursor 0 150
        drag scrollH.slider.cursor 300 0
        click dropOne.btn
        click menu.item3
        expect dropOne.txtLabel "永久"
        expect heard "dropOne 3"

        click tabs.item2
        drag slider.cursor 0 400
        expect share 1.00

        click tabs.item3
        click vTab2
        expect heard "频道2 2"
        click result2
        expect heard "result 2"
        click vOpen
        type password "abc"
        click vOk
        expect heard "密码 abc"
        absent dialog
    )");
}
