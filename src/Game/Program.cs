// Not built yet: players find no lobby and no opponents, only the stage.
return Skarn.Stage.StageProgram.Run(args);
