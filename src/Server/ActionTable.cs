using System.Reflection;

namespace Crownmere.Server;

/// <summary>Finds the method behind the name of an action, a socket message or a console command.</summary>
public sealed class ActionTable
{
    const BindingFlags Declared = BindingFlags.Public | BindingFlags.Instance | BindingFlags.Static | BindingFlags.DeclaredOnly;

    readonly Dictionary<string, Answer> m_actions = [], m_messages = [], m_commands = [];
    readonly Dictionary<Type, ActionGroup> m_groups = [];
    readonly Dictionary<string, Action<JsonTree>?> m_later = [];

    /// <summary>Takes up all groups that there are.</summary>
    public ActionTable(GameServer server) : this(server, typeof(ActionTable).Assembly.GetTypes()
        .Where(type => type.IsSubclassOf(typeof(ActionGroup)) && !type.IsAbstract)
        .OrderBy(type => type.Name, StringComparer.Ordinal))
    { }

    /// <summary>Takes up some groups; throws when a method fits nothing or a name is answered twice.</summary>
    public ActionTable(GameServer server, IEnumerable<Type> groups)
    {
        foreach (var type in groups)
            m_groups.Add(type, (ActionGroup)Activator.CreateInstance(type, server)!);
        foreach (var group in Groups)
            Add(group);
    }

    public Dictionary<Type, ActionGroup>.ValueCollection Groups => m_groups.Values;

    /// <summary>The names of all actions, such as "LordAction.lordView".</summary>
    public IEnumerable<string> Names => m_actions.Keys;

    /// <summary>The names of all socket messages, such as "REQ_CHAT".</summary>
    public IEnumerable<string> Messages => m_messages.Keys;

    /// <summary>Every console command with the line that explains it.</summary>
    public IEnumerable<(string Word, string Help)> Commands => m_commands.OrderBy(pair => pair.Key, StringComparer.Ordinal)
        .Select(pair => (pair.Key, pair.Value.Method.GetCustomAttribute<CommandAttribute>()!.Help));

    public T Group<T>() where T : ActionGroup => (T)m_groups[typeof(T)];

    /// <summary>A group by the name of its class, as saves hold it.</summary>
    public ActionGroup? Find(string name) => m_groups.Values.FirstOrDefault(group => group.GetType().Name == name);

    /// <summary>
    /// The action "Group.method" (a few names use a slash): a <see cref="PlayerAction"/>, an <see cref="OpenAction"/> or nothing.
    /// </summary>
    public Delegate? Action(string name) => m_actions.GetValueOrDefault(name.Trim('/').Replace('/', '.'))?.Call switch
    {
        MessageHandler act => new PlayerAction(act.Obey),
        var call => call,
    };

    public MessageHandler? Message(string name) => (MessageHandler?)m_messages.GetValueOrDefault(name)?.Call;

    public ServerCommand? Command(string word) => m_commands.GetValueOrDefault(word)?.Call switch
    {
        Action<string> act => new ServerCommand(act.Obey),
        var call => (ServerCommand?)call,
    };

    /// <summary>A method for the agenda, by the name that <see cref="NameOf"/> gave it.</summary>
    public Action<JsonTree>? Later(string name)
    {
        if (m_later.TryGetValue(name, out var known))
            return known;
        var parts = name.Split('.');
        return m_later[name] = Find(parts[0]) is { } group
            && group.GetType().GetMethod(parts[^1], BindingFlags.Instance | BindingFlags.NonPublic, [typeof(JsonTree)]) is { } method
            ? method.CreateDelegate<Action<JsonTree>>(group) : null;
    }

    public static string NameOf(Delegate method) => $"{method.Target?.GetType().Name}.{method.Method.Name}";

    void Add(ActionGroup group)
    {
        var type = group.GetType();
        var answers = type.GetCustomAttribute<AnswersAttribute>()?.Group;
        // What several groups have in common stands in a base of theirs, and each answers it under its own name.
        for (var level = type; level != typeof(ActionGroup); level = level.BaseType!)
            Add(group, level.GetMethods(Declared), answers);
    }

    void Add(ActionGroup group, MethodInfo[] methods, string? answers)
    {
        var type = group.GetType();
        foreach (var method in methods)
        {
            // The hooks that a group overrides are nobody's to call.
            if (method.GetBaseDefinition().DeclaringType == typeof(ActionGroup))
                continue;
            var shape = ShapeOf(method);
            var isCommand = shape == typeof(ServerCommand) || shape == typeof(Action<string>);
            var names = isCommand && method.IsDefined(typeof(CommandAttribute)) ? m_commands
                : shape == typeof(MessageHandler) && method.Name.StartsWith("REQ_") ? m_messages : m_actions;
            var name = names == m_actions ? $"{answers}.{method.Name}" : method.Name;
            if (shape is null || names == m_actions && (answers is null || isCommand))
                throw new InvalidOperationException(
                    $"{type.Name}.{method.Name} is public and answers nothing: mend its signature or make it internal.");
            if (!names.TryAdd(name, new(group, method, shape)))
                throw new InvalidOperationException($"Both {names[name].Group.GetType().Name} and {type.Name} answer {name}.");
        }
    }

    /// <summary>The delegate that a method fits, if any.</summary>
    static Type? ShapeOf(MethodInfo method) => method.IsStatic ? null
        : (method.ReturnType.Name, method.GetParameters().Select(static parameter => parameter.ParameterType.Name).ToArray()) switch
        {
            (nameof(JsonTree), [nameof(Player), nameof(JsonTree)]) => typeof(PlayerAction),
            (nameof(JsonTree), [nameof(JsonTree)]) => typeof(OpenAction),
            ("Void", [nameof(Player), nameof(JsonTree)]) => typeof(MessageHandler),
            (nameof(String), [nameof(String)]) => typeof(ServerCommand),
            ("Void", [nameof(String)]) => typeof(Action<string>),
            _ => null,
        };

    /// <summary>A method that can be reached from outside. Thousands stand ready and few are called, so each is bound when it is.</summary>
    sealed class Answer(ActionGroup group, MethodInfo method, Type shape)
    {
        Delegate? m_call;

        public ActionGroup Group => group;

        public MethodInfo Method => method;

        public Delegate Call => m_call ??= method.CreateDelegate(shape, group);
    }
}

/// <summary>Answers for methods that have nothing to say.</summary>
static class Silence
{
    internal static string Obey(this Action<string> act, string arguments)
    {
        act(arguments);
        return "";
    }

    internal static JsonTree? Obey(this MessageHandler act, Player player, JsonTree request)
    {
        act(player, request);
        return null;
    }
}
