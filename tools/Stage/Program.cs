return Skarn.Stage.StageProgram.Run(args);
