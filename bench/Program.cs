using Tarrowind.Bench;

GameStart.Measure();
