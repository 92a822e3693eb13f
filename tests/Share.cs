using Xunit.Abstractions;
using Xunit.Sdk;

[assembly: TestCaseOrderer("Crownmere.Tests.Share", "Crownmere.Tests")]
[assembly: TestCollectionOrderer("Crownmere.Tests.Share", "Crownmere.Tests")]

namespace Crownmere.Tests;

/// <summary>
/// Deals the tests of each class out like cards to several processes, since each of them plays one game at a time: "TEST_SHARE=2/6" runs
/// the second sixth. As the tests of a class take about equally long, all processes end at the same time. The order is always the same.
/// </summary>
public sealed class Share : ITestCaseOrderer, ITestCollectionOrderer
{
    static readonly (int Own, int All) s_share = Read(Environment.GetEnvironmentVariable("TEST_SHARE") ?? "1/1");

    public IEnumerable<T> OrderTestCases<T>(IEnumerable<T> testCases) where T : ITestCase
    {
        var all = testCases.OrderBy(static one => one.UniqueID, StringComparer.Ordinal).ToList();
        // Each class begins with another process, or the first one would get all classes of a single test.
        var first = all.Count == 0 ? 0 : all[0].TestMethod.TestClass.Class.Name.Sum(static letter => letter);
        return all.Where((_, i) => (first + i) % s_share.All == s_share.Own - 1);
    }

    public IEnumerable<ITestCollection> OrderTestCollections(IEnumerable<ITestCollection> testCollections) =>
        testCollections.OrderBy(static one => one.DisplayName, StringComparer.Ordinal);

    static (int, int) Read(string share) => share.Split('/') is [var own, var all] ? (int.Parse(own), int.Parse(all)) : (1, 1);
}
