using Tarrowind.Bench;

InterfaceFrames.Measure();
GameStart.Measure();
