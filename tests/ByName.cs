namespace Tests;

using Xunit.Sdk;
using Xunit.v3;

/// <summary>Runs the tests in the same order everywhere: they share one process, and a failure must be repeatable.</summary>
public sealed class ByName : ITestCollectionOrderer, ITestCaseOrderer
{
    public IReadOnlyCollection<T> OrderTestCollections<T>(IReadOnlyCollection<T> testCollections)
        where T : ITestCollection =>
        [.. testCollections.OrderBy(one => one.TestCollectionClassName ?? one.TestCollectionDisplayName, StringComparer.Ordinal)];

    public IReadOnlyCollection<T> OrderTestCases<T>(IReadOnlyCollection<T> testCases)
        where T : notnull, ITestCase => [.. testCases.OrderBy(one => one.TestCaseDisplayName, StringComparer.Ordinal)];
}
