#include <gmock/gmock.h>

int main(int count, char** words) {
    testing::InitGoogleMock(&count, words);
    return RUN_ALL_TESTS();
}
