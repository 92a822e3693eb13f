using System.Reflection;

namespace Crownmere.Server;

/// <summary>Finds the method behind the name of an action, a socket message or a console command; each is looked up once.</summary>
public sealed class ActionTable
{
    const BindingFlags Own = BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly;

    readonly Dictionary<string, Delegate> m_found = [];

    public ActionTable(GameServer server) =>
        Groups = [.. typeof(ActionTable).Assembly.GetTypes()
            .Where(type => type.IsSubclassOf(typeof(ActionGroup)))
            .OrderBy(type => type.Name, StringComparer.Ordinal)
            .Select(type => (ActionGroup)Activator.CreateInstance(type, server)!)];

    public IReadOnlyList<ActionGroup> Groups { get; }

    /// <summary>The action "Group.method" (a few names use a slash): a <see cref="PlayerAction"/>, an <see cref="OpenAction"/> or nothing.</summary>
    public Delegate? Action(string name) => Find(name, () =>
    {
        var parts = name.Trim('/').Split('.', '/');
        var method = parts.Length == 2 ? Group(parts[0])?.GetType().GetMethod(parts[1], Own) : null;
        return method is null ? null : Bind<PlayerAction>(method) ?? Bind<OpenAction>(method);
    });

    public MessageHandler? Message(string name) => (MessageHandler?)Find(name, () => Search<MessageHandler>(name));

    public ServerCommand? Command(string word) => (ServerCommand?)Find("/" + word, () => Search<ServerCommand>(word));

    public T Group<T>() where T : ActionGroup => Groups.OfType<T>().First();

    /// <summary>Every console command with the line that explains it.</summary>
    public IEnumerable<(string Word, string Help)> Commands =>
        from @group in Groups
        from method in @group.GetType().GetMethods(Own)
        let command = method.GetCustomAttribute<CommandAttribute>()
        where command is not null
        orderby method.Name
        select (method.Name, command.Help);

    ActionGroup? Group(string name) => Groups.FirstOrDefault(group => group.GetType().Name == name);

    Delegate? Find(string name, Func<Delegate?> search)
    {
        if (!m_found.TryGetValue(name, out var found) && search() is { } fresh)
            m_found[name] = found = fresh;
        return found;
    }

    Delegate? Search<T>(string name) where T : Delegate =>
        Groups.Select(group => group.GetType().GetMethod(name, Own)).OfType<MethodInfo>().Select(Bind<T>).FirstOrDefault(bound => bound is not null);

    Delegate? Bind<T>(MethodInfo method) where T : Delegate =>
        Delegate.CreateDelegate(typeof(T), Group(method.DeclaringType!.Name), method, throwOnBindFailure: false);
}
