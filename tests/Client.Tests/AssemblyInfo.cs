// There is one game loop for each process.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
