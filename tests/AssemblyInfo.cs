// The engine's state is static and belongs to one main thread, so tests run one after the other.
[assembly: Xunit.CollectionBehavior(DisableTestParallelization = true)]
[assembly: Xunit.TestCollectionOrderer(typeof(Tests.ByName))]
[assembly: Xunit.TestCaseOrderer(typeof(Tests.ByName))]
