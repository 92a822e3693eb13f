/*
 * Keeps secrets in the store of Linux, macOS or Windows behind ISecretKeeper, whose Write removes
 * the entry when the secret is empty. On Linux and macOS, Run starts a program, hands it its input
 * and returns null on failure, which Read passes on and Write reports as false. On Windows the
 * credential functions of advapi32 are called directly. Nothing is cached here: SecretStore picks
 * the keeper, remembers what it read and notes from the result of Write whether a key is kept.
 */
using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;
using System.Runtime.Versioning;
using System.Text;

namespace Crownmere;

/// <summary>A store that a program of the system opens. Secrets go to it through a pipe, since everyone can read command lines.</summary>
abstract class SecretProgram(string program) : ISecretKeeper
{
    protected const string Service = "crownmere";

    static readonly TimeSpan s_patience = TimeSpan.FromSeconds(20);

    public abstract string? Read(string key);

    public abstract bool Write(string key, string secret);

    /// <summary>What the program printed; null when it failed or doesn't exist.</summary>
    protected string? Run(string input, params string[] arguments)
    {
        try
        {
            var start = new ProcessStartInfo(program, arguments)
            {
                RedirectStandardInput = true, RedirectStandardOutput = true, RedirectStandardError = true,
            };
            using var process = Process.Start(start)!;
            process.StandardInput.Write(input);
            process.StandardInput.Close();
            // The read starts before the wait, since a program that fills the pipe of its output
            // would otherwise block and never exit.
            var output = process.StandardOutput.ReadToEndAsync();
            // After the kill ExitCode is either not 0 or not there yet, in which case it throws
            // InvalidOperationException; both end in null.
            if (!process.WaitForExit(s_patience))
                process.Kill();
            // Success without output gives "", not null, and the writers rely on that difference.
            // The newline must go, as FromHexString refuses it in MacSecrets.
            return process.ExitCode == 0 ? output.Result.TrimEnd('\n') : null;
        }
        catch (Exception ex) when (ex is Win32Exception or IOException or InvalidOperationException)
        {
            return null;
        }
    }
}

/// <summary>The keyring of Linux desktops.</summary>
sealed class LinuxSecrets() : SecretProgram("secret-tool")
{
    public override string? Read(string key) => Run("", "lookup", "service", Service, "key", key);

    public override bool Write(string key, string secret) => secret == ""
        ? Run("", "clear", "service", Service, "key", key) is not null
        : Run(secret, "store", "--label", "Crownmere", "service", Service, "key", key) is not null;
}

/// <summary>The keychain of macOS.</summary>
sealed class MacSecrets() : SecretProgram("/usr/bin/security")
{
    /// <summary>
    /// Write stores the UTF-8 bytes as hex digits, so "pä" lies there as 70C3A4 and is decoded
    /// here; both sides must change together.
    /// </summary>
    public override string? Read(string key) =>
        Run("", "find-generic-password", "-s", Service, "-a", key, "-w") is { } hex
            ? Encoding.UTF8.GetString(Convert.FromHexString(hex))
            : null;

    // Its commands come line by line, so the secret is written in letters that can't end one.
    public override bool Write(string key, string secret) => secret == ""
        ? Run("", "delete-generic-password", "-s", Service, "-a", key) is not null
        : Run($"add-generic-password -U -s {Service} -a {key} -w {Convert.ToHexString(Encoding.UTF8.GetBytes(secret))}\n",
            "-i") is not null;
}

/// <summary>The credential manager of Windows.</summary>
[SupportedOSPlatform("windows")]
sealed unsafe partial class WindowsSecrets : ISecretKeeper
{
    const int Generic = 1, LocalMachine = 2;

    public string? Read(string key)
    {
        if (!CredRead(Target(key), Generic, 0, out var found))
            return null;
        // The blob is memory that Windows allocated, with a length in bytes. It is copied into a
        // string first, because found is dead after CredFree.
        var secret = Encoding.UTF8.GetString(found->Blob, found->BlobSize);
        CredFree(found);
        return secret;
    }

    public bool Write(string key, string secret)
    {
        if (secret == "")
            return CredDelete(Target(key), Generic, 0);
        // Credential holds bare pointers, so target, key and blob must stay pinned until CredWrite
        // returns. BlobSize counts bytes, not letters: "pä" takes 3.
        fixed (char* target = Target(key), user = key)
        fixed (byte* blob = Encoding.UTF8.GetBytes(secret))
        {
            var credential = new Credential
            {
                Type = Generic, Target = target, User = user, Persist = LocalMachine,
                Blob = blob, BlobSize = Encoding.UTF8.GetByteCount(secret),
            };
            return CredWrite(&credential, 0);
        }
    }

    static string Target(string key) => "crownmere/" + key;

    [LibraryImport("advapi32.dll", EntryPoint = "CredReadW", StringMarshalling = StringMarshalling.Utf16)]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool CredRead(string target, int type, int flags, out Credential* credential);

    [LibraryImport("advapi32.dll", EntryPoint = "CredWriteW")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool CredWrite(Credential* credential, int flags);

    [LibraryImport("advapi32.dll", EntryPoint = "CredDeleteW", StringMarshalling = StringMarshalling.Utf16)]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool CredDelete(string target, int type, int flags);

    [LibraryImport("advapi32.dll")]
    private static partial void CredFree(Credential* credential);

    /// <summary>
    /// Order and types must follow the CREDENTIALW of Windows; the names are free. In a 64-bit
    /// process BlobSize lies at 32, and 4 bytes of padding put Blob at 40.
    /// </summary>
    [StructLayout(LayoutKind.Sequential)]
    struct Credential
    {
        public int Flags, Type;
        public char* Target, Comment;
        public long LastWritten;
        public int BlobSize;
        public byte* Blob;
        public int Persist, AttributeCount;
        public void* Attributes;
        public char* TargetAlias, User;
    }
}
