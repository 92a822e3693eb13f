using Xunit.Abstractions;
using Xunit.Sdk;

[assembly: TestCaseOrderer("Crownmere.Tests.Share", "Crownmere.Tests")]

namespace Crownmere.Tests;

/// <summary>
/// Deals the tests out like cards to several processes, since each of them plays one game at a time: "TEST_SHARE=2/6" runs each
/// sixth test from the second on. As the tests of a class take about equally long, all processes end at the same time.
/// </summary>
public sealed class Share : ITestCaseOrderer
{
    static readonly (int Own, int All) s_share = Read(Environment.GetEnvironmentVariable("TEST_SHARE") ?? "1/1");

    /// <summary>How many tests have been dealt so far. All processes look at the same ones in the same order.</summary>
    static int s_dealt;

    readonly DefaultTestCaseOrderer m_order = new(new NullMessageSink());

    public IEnumerable<T> OrderTestCases<T>(IEnumerable<T> testCases) where T : ITestCase =>
        [.. m_order.OrderTestCases(testCases).Where(static _ => s_dealt++ % s_share.All == s_share.Own - 1)];

    static (int, int) Read(string share) => share.Split('/') is [var own, var all] ? (int.Parse(own), int.Parse(all)) : (1, 1);
}
