// The whole game for tests.
