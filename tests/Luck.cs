using System.Reflection;
using System.Security.Cryptography;
using Xunit.Abstractions;
using Xunit.Sdk;

[assembly: TestFramework("Crownmere.Tests.Luck", "Crownmere.Tests")]

namespace Crownmere.Tests;

/// <summary>
/// The luck of a test comes from the name of its class, so it's the same in each run. <c>SEED=17 ./test</c> gives all tests another,
/// and <c>SEED=random ./test</c> a new one each time. A test that fails says how it's repeated.
/// </summary>
public sealed class Luck(IMessageSink messages) : XunitTestFramework(messages)
{
    static readonly int s_seed = Environment.GetEnvironmentVariable("SEED") switch
    {
        null or "" => 0,
        "random" => RandomNumberGenerator.GetInt32(100_000),
        var seed => int.Parse(seed),
    };

    /// <summary>The seed for all that a test draws.</summary>
    public static int Of(object test) =>
        test.GetType().FullName!.Aggregate(s_seed, static (sum, letter) => unchecked(sum * 31 + letter));

    protected override ITestFrameworkExecutor CreateExecutor(AssemblyName assembly) =>
        new Executor(assembly, SourceInformationProvider, DiagnosticMessageSink);

    sealed class Executor(AssemblyName assembly, ISourceInformationProvider sources, IMessageSink messages)
        : XunitTestFrameworkExecutor(assembly, sources, messages)
    {
        protected override void RunTestCases(
            IEnumerable<IXunitTestCase> tests, IMessageSink results, ITestFrameworkExecutionOptions options) =>
            base.RunTestCases(tests, new Results(results), options);
    }

    /// <summary>Adds to each failure the line that repeats it.</summary>
    sealed class Results(IMessageSink next) : LongLivedMarshalByRefObject, IMessageSink
    {
        public bool OnMessage(IMessageSinkMessage message) => next.OnMessage(message is ITestFailed failed ? Explained(failed) : message);

        static TestFailed Explained(ITestFailed failed)
        {
            var method = failed.TestCase.TestMethod;
            var day = Environment.GetEnvironmentVariable("NOW") is { Length: > 0 } now ? $"NOW={now} " : "";
            var line = $"Repeat it with: {day}SEED={s_seed} ./test --filter {method.TestClass.Class.Name}.{method.Method.Name}";
            return new(failed.Test, failed.ExecutionTime, failed.Output, failed.ExceptionTypes,
                [$"{failed.Messages[0]}\n{line}", .. failed.Messages.Skip(1)], failed.StackTraces, failed.ExceptionParentIndices);
        }
    }
}
