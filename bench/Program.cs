using Tarrowind.Bench;

InterfaceFrames.Measure();
TextChanges.Measure();
GameStart.Measure();
