// The engine's state is static and belongs to one main thread, so tests run one after the other.
[assembly: Xunit.CollectionBehavior(DisableTestParallelization = true)]
[assembly: Xunit.TestCollectionOrderer(typeof(Tests.ByName))]
[assembly: Xunit.TestCaseOrderer(typeof(Tests.ByName))]

// What a test makes the game report is shown only if the test fails.
[assembly: Xunit.CaptureConsole]
