using System.Collections.Concurrent;
using System.Reflection;

namespace Crownmere.Engine;

/// <summary>
/// All layouts, shared parts and component classes by name. They come with the assemblies of a release; where the sources lie
/// beside the program, the files themselves are read, and saving one tells <see cref="Changed"/>.
/// </summary>
public static class Layouts
{
    static readonly ConcurrentDictionary<string, Func<string>> s_texts = [], s_added = [];
    static readonly ConcurrentDictionary<string, LayoutNode> s_nodes = [];
    static readonly ConcurrentDictionary<string, Lazy<Type>> s_types = [];
    static readonly HashSet<Assembly> s_assemblies = [];
    static readonly LayoutNode s_noSettings = LayoutNode.Parse("", "<part/>");
    static FileSystemWatcher? s_watcher;

    /// <summary>Told the name of a layout whose file was saved; comes from another thread.</summary>
    public static event Action<string>? Changed;

    /// <summary>Gives the text for a text key.</summary>
    public static Func<string, string> Translate { get; set; } = key => key;

    public static IEnumerable<string> Names => s_texts.Keys.Union(s_added.Keys);

    /// <summary>The layouts that are whole screens, not parts.</summary>
    public static IEnumerable<string> Screens => Names.Where(name => Text(name)!().Contains("<screen"));

    /// <summary>Takes in an assembly's component classes and its embedded layouts.</summary>
    public static void AddAssembly(Assembly assembly)
    {
        lock (s_assemblies)
            if (!s_assemblies.Add(assembly)) return;
        foreach (var (name, type) in Classes.Find<Component>(assembly)) s_types[name] = type;
        foreach (var resource in assembly.GetManifestResourceNames())
            if (resource.EndsWith(".xml")) s_texts.TryAdd(Path.GetFileNameWithoutExtension(resource), () => Read(assembly, resource));
    }

    /// <summary>Reads the layouts below a source folder instead of the built-in copies.</summary>
    public static void ReadFolder(string folder)
    {
        foreach (var file in Directory.EnumerateFiles(folder, "*.xml", SearchOption.AllDirectories)) Use(file);
    }

    /// <summary>Reads the layouts below a source folder, and takes in whatever is saved there from now on.</summary>
    public static void WatchFolder(string folder)
    {
        ReadFolder(folder);
        // It looks at each folder below, and the start needn't wait for that.
        Task.Run(() =>
        {
            s_watcher = new FileSystemWatcher(folder, "*.xml") { IncludeSubdirectories = true };
            s_watcher.Changed += (_, e) => Reload(e.FullPath);
            s_watcher.Created += (_, e) => Reload(e.FullPath);
            s_watcher.Renamed += (_, e) => Reload(e.FullPath);
            s_watcher.EnableRaisingEvents = true;
        });

        static void Reload(string file)
        {
            Use(file);
            // A changed part may show in any screen, so all are read anew.
            s_nodes.Clear();
            Changed?.Invoke(Path.GetFileNameWithoutExtension(file));
        }
    }

    /// <summary>Takes in a layout that stands in no file, or stands before one until the world begins anew.</summary>
    public static void Add(string name, string xml)
    {
        s_added[name] = () => xml;
        s_nodes.Clear();
        Changed?.Invoke(name);
    }

    public static bool Has(string name) => Text(name) is not null;

    /// <summary>The template of a screen, or of a part as it is without settings; null when there is no such layout.</summary>
    public static LayoutTemplate? Find(string name) =>
        Node(name) is not { } node ? null : new(node.Kind == "screen" ? node : node.Fill(s_noSettings, []));

    /// <summary>A template from a text that comes from elsewhere, such as a downloaded archive.</summary>
    public static LayoutTemplate Read(string name, string text) => new(LayoutNode.Parse(name, text));

    public static Type? ComponentType(string name) => s_types.GetValueOrDefault(name)?.Value;

    internal static LayoutNode? Node(string name) =>
        s_nodes.TryGetValue(name, out var known) ? known
        : Text(name) is { } text ? s_nodes[name] = LayoutNode.Parse(name + ".xml", text())
        : null;

    internal static void Reset()
    {
        if (s_added.IsEmpty) return;
        s_added.Clear();
        s_nodes.Clear();
    }

    static void Use(string file) => s_texts[Path.GetFileNameWithoutExtension(file)] = () => File.ReadAllText(file);

    static Func<string>? Text(string name) => s_added.GetValueOrDefault(name) ?? s_texts.GetValueOrDefault(name);

    static string Read(Assembly assembly, string resource)
    {
        using var reader = new StreamReader(assembly.GetManifestResourceStream(resource)!);
        return reader.ReadToEnd();
    }

    static Layouts() => AddAssembly(typeof(Layouts).Assembly);
}
