/*
 * Runs the protocol compiler on the .proto files and compares what it makes with the classes in
 * the folder "Made". The compiler is looked up by system and processor in the tools folder that
 * the build wrote into the assembly; where there is none, the test passes without comparing.
 */
using System.Diagnostics;
using System.Reflection;
using System.Runtime.InteropServices;

namespace Crownmere.Tests.Data;

/// <summary>
/// The protocol's classes are kept with the sources, as their compiler doesn't run on every machine. Where it does, it must make the same.
/// </summary>
public sealed class ProtocolClassesTests
{
    static readonly string s_protocol = Path.GetFullPath(Path.Combine(ContentFolder.Locate(".."), "src", "Data", "Protocol"));

    /// <summary>The compiler for this machine, if there is one.</summary>
    static string? Compiler
    {
        get
        {
            var system = OperatingSystem.IsWindows() ? "windows" : OperatingSystem.IsMacOS() ? "macosx" : "linux";
            // Single throws if the build didn't write the entry "GrpcTools", so a broken project
            // isn't taken for a machine without a compiler.
            var tools = typeof(ProtocolClassesTests).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>()
                .Single(static one => one.Key == "GrpcTools").Value!;
            // On 64-bit Linux, for example, this ends in "linux_x64".
            var folder = Path.Combine(tools, "tools", $"{system}_{RuntimeInformation.OSArchitecture}".ToLowerInvariant());
            return Directory.Exists(folder) ? Directory.GetFiles(folder, "protoc*").Single() : null;
        }
    }

    [Fact]
    public void They_are_what_the_protocol_says()
    {
        if (Compiler is not { } compiler)
            return;
        var made = Directory.CreateTempSubdirectory("crownmere-");
        try
        {
            using var run = Process.Start(compiler,
                [$"--csharp_out={made}", $"--proto_path={s_protocol}", .. Directory.GetFiles(s_protocol, "*.proto")]);
            run.WaitForExit();
            Assert.Equal(0, run.ExitCode);
            // Compares with True instead of Equal, so that a failure shows the file and the
            // command to run, not two long texts.
            Assert.All(made.GetFiles(), file => Assert.True(
                File.ReadAllText(file.FullName) == File.ReadAllText(Path.Combine(s_protocol, "Made", file.Name)),
                $"{file.Name} is out of date: run \"dotnet build src/Data -p:NewProtocol=yes\""));
        }
        finally
        {
            // Runs after a failed comparison too, so no folder stays behind.
            made.Delete(recursive: true);
        }
    }
}
