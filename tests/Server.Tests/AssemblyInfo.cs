// There is one log and one network thread for each process.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
