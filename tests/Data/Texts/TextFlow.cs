/*
 * Builds a graph of places from the IL of one assembly, then walks it backwards to the texts that
 * can reach one argument. The constructor sends a Reader once through each method and constructor
 * that has a body. The Reader imitates the evaluation stack and links places, so that each place
 * lists as sources what flows into it. Arguments, variables, results and fields are shared through
 * m_places, which ties methods together in whatever order they are read. Words starts at the first
 * argument of the end method, Origins follows the sources back to where they begin, and Join puts
 * composed texts together.
 */
using System.Reflection;
using System.Reflection.Emit;

namespace Crownmere.Tests.Data;

/// <summary>
/// Follows compiled code back from a method's argument to all words that may arrive there: through variables, results, fields, lists,
/// pairs, lambdas and what windows are opened with. It takes no notice of conditions. Of what comes from elsewhere, such as a table, it
/// knows only that something comes.
/// </summary>
sealed class TextFlow
{
    /// <summary>
    /// Key and Value are part names for the halves of a table entry. Said is a key of m_places that
    /// is plain text instead of a tuple, so that what trees say meets in a single place.
    /// </summary>
    const string Key = "Key", Value = "Value", Said = "said", Unknown = "{}";

    const BindingFlags Own =
        BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static | BindingFlags.DeclaredOnly;

    static readonly Dictionary<short, OpCode> s_codes = typeof(OpCodes).GetFields()
        .Select(static field => (OpCode)field.GetValue(null)!).ToDictionary(static code => code.Value);

    /// <summary>
    /// Equal keys must give the same Place object, since places are compared by reference and go on
    /// gaining sources while methods are read.
    /// </summary>
    readonly Dictionary<object, Place> m_places = [];
    readonly Assembly m_assembly;
    readonly MethodInfo m_end;

    /// <param name="end">The method whose first argument is asked about, and whose results are no words of that kind any more.</param>
    public TextFlow(MethodInfo end)
    {
        (m_end, m_assembly) = (end, end.Module.Assembly);
        // All methods have to be read before Words is asked, because a caller read late may still
        // add a source to an argument of a method read early.
        foreach (var type in m_assembly.GetTypes())
        {
            foreach (var method in type.GetMethods(Own).Concat<MethodBase>(type.GetConstructors(Own)))
            {
                if (method.GetMethodBody() is { } body)
                    new Reader(this, method, body).Read();
                if (method is MethodInfo { IsVirtual: true } own && own.GetBaseDefinition() is var first && first != own)
                    Override(first, own);
            }
            // GetInterfaceMap throws for an interface. Contracts of other assemblies are left out,
            // because Answer links arguments and results by method only for calls into this
            // assembly.
            if (type is { IsInterface: false, IsGenericTypeDefinition: false })
                foreach (var map in type.GetInterfaces().Where(contract => contract.Assembly == m_assembly).Select(type.GetInterfaceMap))
                    foreach (var (asked, own) in map.InterfaceMethods.Zip(map.TargetMethods))
                        Override(asked, own);
        }
    }

    /// <summary>The words that may arrive, and where each was written. What is unknown of those put together reads "{}".</summary>
    public IEnumerable<(string Words, string Where)> Words() => Origins(Argument(m_end, 1)).SelectMany(place =>
        place.Words is { } words ? [(words, place.Where)] : Join(place).Select(joined => (joined, place.Where))).Distinct();

    /// <summary>
    /// Builds every combination from left to right: two beginnings and three ends make six texts. A
    /// place that was not joined gives one empty text, which is how an unknown origin shows up in
    /// Words, with an empty Where.
    /// </summary>
    IEnumerable<string> Join(Place place) => (place.Joined ?? []).Aggregate<Place, IEnumerable<string>>([""], (beginnings, part) =>
    {
        const int Most = 50;
        var ends = Origins(part).Select(static origin => origin.Words).Distinct().ToList();
        // Words is null for an unknown origin and also for one that is itself joined. "Level "
        // followed by a number therefore reads "Level {}". The limit counts the texts of one part,
        // not the combinations.
        if (ends.Contains(null) || ends.Count > Most)
            ends = [Unknown];
        // Where there may be no word at all, somebody has looked before.
        return [.. beginnings.SelectMany(beginning => ends.Where(end => end != "" || ends.Count == 1).Select(end => beginning + end))];
    });

    /// <summary>Where all begins that may arrive at a place.</summary>
    IEnumerable<Place> Origins(Place place)
    {
        // A path of part names is divided by slashes, so fewer than two slashes means at most two
        // names. Without the limit, a loop that adds a name on each round would make new paths
        // forever, and seen would never stop it.
        const int Deepest = 2;
        var (seen, next) = (new HashSet<(Place, string)> { (place, "") }, new Stack<(Place Place, string Part)>([(place, "")]));
        while (next.TryPop(out var at))
        {
            // A word has no parts, so whoever asks for one came by another way.
            if (at.Place.IsUnknown || at.Place.IsWord && at.Part == "")
                yield return at.Place;
            var parts = at.Part.Split('/', 2);
            if (at.Place.Parts.TryGetValue(parts[0], out var part))
                Go(part, parts.ElementAtOrDefault(1) ?? "");
            // The link's own part goes in front because the source must look it up first: asking
            // Item1 of a place that took Value from a table asks the table for Value/Item1.
            // Sources are followed even when Parts had a match, so earlier writes count too.
            foreach (var (source, wanted) in at.Place.Sources)
                Go(source, wanted == "" ? at.Part : at.Part == "" ? wanted : $"{wanted}/{at.Part}");
        }

        void Go(Place to, string part)
        {
            if (part.Count('/') < Deepest && seen.Add((to, part)))
                next.Push((to, part));
        }
    }

    /// <summary>
    /// A generic method and its instances have the same module and token, so their flows meet in
    /// one place. The number tells the arguments or variables of one method apart.
    /// </summary>
    Place Of(string kind, MemberInfo member, int number = 0) => Of((kind, member.Module, member.MetadataToken, number));

    Place Of(object what) => m_places.TryGetValue(what, out var place) ? place : m_places[what] = new();

    /// <param name="i">0 is the object itself.</param>
    Place Argument(MethodBase method, int i) => Of("argument", method, i);

    Place Result(MethodBase method) => Of("result", method);

    /// <summary>
    /// A call to the first declaration may land in the override. Results therefore flow from the
    /// override to the declaration, and arguments the other way, including 0 for the object itself.
    /// </summary>
    void Override(MethodBase first, MethodBase own)
    {
        Result(first).Take(Result(own));
        for (var i = 0; i <= own.GetParameters().Length; i++)
            Argument(own, i).Take(Argument(first, i));
    }

    /// <summary>What may hold words: a constant, a variable, an argument, a result, a field.</summary>
    sealed class Place
    {
        /// <summary>What is written here, and which part of it.</summary>
        public List<(Place Place, string Part)> Sources { get; } = [];

        /// <summary>The halves of a pair, or the elements of a list as they were written last.</summary>
        public Dictionary<string, Place> Parts { get; } = [];

        public string? Words { get; init; }

        /// <summary>What it is put together of.</summary>
        public List<Place>? Joined { get; init; }

        public string Where { get; init; } = "";

        public int? Number { get; init; }

        /// <summary>
        /// The method that a delegate will call, kept so that List can link the arguments and the
        /// result of a lambda.
        /// </summary>
        public MethodBase? Function { get; init; }

        /// <summary>The list and the place in it that this points to.</summary>
        public (Place List, int Index)? Element { get; init; }

        public bool IsWord => (Words ?? (object?)Joined) is not null;

        /// <summary>
        /// Means something only after all methods are read, since until then a place may still be
        /// waiting for its sources. Numbers and functions count as unknown too.
        /// </summary>
        public bool IsUnknown => !IsWord && Sources.Count + Parts.Count == 0;

        public Place Take(Place from, string part = "")
        {
            Sources.Add((from, part));
            return this;
        }

        /// <summary>
        /// The element stays a source for good, while Parts keeps only the last one written at an
        /// index. Asking for the whole list thus finds all elements ever put in. A null index
        /// records no position.
        /// </summary>
        public void Put(int? index, Place element)
        {
            Take(element);
            if (index is { } known)
                Parts[$"{known}"] = element;
        }
    }

    /// <summary>Goes through a method once, with the places that its instructions have on their stack.</summary>
    sealed class Reader(TextFlow flow, MethodBase method, MethodBody body)
    {
        readonly Module m_module = method.Module;
        /// <summary>
        /// Tokens in generic code may refer to type parameters, which the module can resolve only
        /// with these arguments.
        /// </summary>
        readonly Type[]? m_types = method.DeclaringType!.IsGenericType ? method.DeclaringType.GetGenericArguments() : null,
            m_kinds = method.IsGenericMethod ? method.GetGenericArguments() : null;

        /// <summary>What lies on the stack of those who jump to an instruction.</summary>
        readonly Dictionary<int, List<Place>> m_jumps = [];

        readonly Dictionary<Place, List<Place>> m_joins = [];
        List<Place> m_stack = [];

        string Where => $"{method.DeclaringType!.Name}.{method.Name}";

        public void Read()
        {
            // No jump leads to a handler, so its stack is laid out beforehand: a catch begins with
            // the exception, a finally with nothing.
            foreach (var clause in body.ExceptionHandlingClauses)
                m_jumps[clause.HandlerOffset] = clause.Flags == ExceptionHandlingClauseOptions.Finally ? [] : [new()];
            var code = body.GetILAsByteArray()!;
            for (var at = 0; at < code.Length;)
            {
                if (m_jumps.TryGetValue(at, out var others))
                    m_stack = Merge(m_stack, others);
                var op = s_codes[code[at] == 0xFE ? (short)(0xFE00 | code[at + 1]) : code[at]];
                at += op.Size;
                // The size must be right even where the value is not used, or reading would go on
                // in the middle of an instruction. A switch holds a count and four bytes for each
                // target, so three targets take 16 bytes.
                var (size, number) = op.OperandType switch
                {
                    OperandType.InlineNone => (0, 0),
                    OperandType.ShortInlineBrTarget or OperandType.ShortInlineI => (1, (sbyte)code[at]),
                    OperandType.ShortInlineVar => (1, code[at]),
                    OperandType.InlineVar => (2, BitConverter.ToUInt16(code, at)),
                    OperandType.InlineI8 or OperandType.InlineR => (8, 0),
                    OperandType.InlineSwitch => (4 + 4 * BitConverter.ToInt32(code, at), 0),
                    _ => (4, BitConverter.ToInt32(code, at)),
                };
                // The operand is passed first because jump distances count from the next
                // instruction.
                at += size;
                // Short forms carry the number in their name: ldloc.2 gives 2. The check of the
                // size keeps out ldc.i4, which also ends in a digit but has its number in the
                // operand.
                Do(op, op.Name![^1] is >= '0' and <= '9' && size == 0 ? op.Name[^1] - '0' : number);
                if (op.OperandType is OperandType.ShortInlineBrTarget or OperandType.InlineBrTarget && m_stack.Count > 0)
                    m_jumps[at + number] = Merge(m_stack, m_jumps.GetValueOrDefault(at + number) ?? []);
                // The next instruction is not reached from here, so this stack must not run on
                // into it. If an earlier jump leads there, its recorded stack takes over.
                if (op.FlowControl is FlowControl.Branch or FlowControl.Return or FlowControl.Throw)
                    m_stack = [];
            }
        }

        /// <summary>
        /// With different depths the deeper stack counts, which covers the empty one after a jump.
        /// With equal depths, two different places at one height become a new place fed by both, as
        /// after a conditional expression. The result is a new list each time, because m_stack goes
        /// on changing.
        /// </summary>
        static List<Place> Merge(List<Place> some, List<Place> others) => some.Count != others.Count
            ? [.. some.Count > others.Count ? some : others]
            : [.. some.Zip(others, static (one, other) => one == other ? one : new Place().Take(one).Take(other))];

        void Do(OpCode op, int number)
        {
            switch (op.Name!.Split('.')[0])
            {
                case "ldstr":
                    Push(new() { Words = m_module.ResolveString(number), Where = Where });
                    break;
                case "ldc":
                    Push(new() { Number = number });
                    break;
                case "ldarg" or "ldarga":
                    // Static methods count their arguments from 0; the shift keeps 0 free for the
                    // object.
                    Push(flow.Argument(method, method.IsStatic ? number + 1 : number));
                    break;
                case "starg":
                    flow.Argument(method, method.IsStatic ? number + 1 : number).Take(Pop());
                    break;
                // An address is treated as the variable itself, so that whatever is written
                // through it, as by an out argument, arrives in the variable.
                case "ldloc" or "ldloca":
                    Push(flow.Of("variable", method, number));
                    break;
                case "stloc":
                    flow.Of("variable", method, number).Take(Pop());
                    break;
                case "dup":
                    Push(m_stack.LastOrDefault(new Place()));
                    break;
                case "ldftn":
                    Push(new() { Function = m_module.ResolveMethod(number, m_types, m_kinds) });
                    break;
                case "ldfld" or "ldflda":
                    var (holder, field) = (Pop(), Field(number));
                    // An own field has one place for all objects. A field from elsewhere, such as
                    // Item1 of a tuple, is asked of its holder instead, or the contents of all
                    // tuples would mix.
                    Push(IsOwn(field) ? flow.Of("field", field) : new Place().Take(holder, field.Name));
                    break;
                case "ldsfld" or "ldsflda":
                    Push(flow.Of("field", Field(number)));
                    break;
                case "stsfld":
                    flow.Of("field", Field(number)).Take(Pop());
                    break;
                case "stfld":
                    var (written, owner, place) = (Pop(), Pop(), Field(number));
                    // A foreign field is added as a further source and not put into owner.Parts,
                    // where a second write would replace the first.
                    if (IsOwn(place))
                        flow.Of("field", place).Take(written);
                    else
                        owner.Take(new() { Parts = { [place.Name] = written } });
                    break;
                // Only the index is taken off. The list stays on the stack and stands for its
                // element, so any element written to it may arrive.
                case "ldelem" or "ldelema":
                    Pop();
                    break;
                case "stelem":
                    var (element, index) = (Pop(), Pop().Number);
                    Pop().Put(index, element);
                    break;
                case "stobj" or "stind":
                    var (value, target) = (Pop(), Pop());
                    // A target with an Element is a slot of a list, so the value must reach that
                    // list. Any other target is itself the place to write to.
                    if (target.Element is var (list, i))
                        list.Put(i, value);
                    else
                        target.Take(value);
                    break;
                case "ret" when m_stack.Count > 0:
                    flow.Result(method).Take(Pop());
                    break;
                case "call" or "callvirt" or "newobj":
                    Call(m_module.ResolveMethod(number, m_types, m_kinds)!, op == OpCodes.Newobj);
                    break;
                case "box" or "unbox" or "castclass" or "isinst" or "ldobj" or "ldind":
                    break;
                default:
                    // "Popi_pop1" takes two.
                    var taken = $"{op.StackBehaviourPop}" is "Pop0" or "Varpop" ? 0 : $"{op.StackBehaviourPop}".Split('_').Length;
                    for (; taken > 0; taken--)
                        Pop();
                    // The result is unknown but has to be there, or later instructions would take
                    // the wrong places.
                    if (op.StackBehaviourPush != StackBehaviour.Push0)
                        Push(new());
                    break;
            }
        }

        FieldInfo Field(int token) => m_module.ResolveField(token, m_types, m_kinds)!;

        bool IsOwn(MemberInfo member) => member.Module.Assembly == flow.m_assembly;

        void Push(Place place) => m_stack.Add(place);

        Place Pop()
        {
            if (m_stack.Count == 0)
                return new();
            var top = m_stack[^1];
            m_stack.RemoveAt(m_stack.Count - 1);
            return top;
        }

        void Call(MethodBase called, bool isNew)
        {
            var count = called.GetParameters().Length + (called.IsStatic || isNew ? 0 : 1);
            List<Place> given = [.. Enumerable.Range(0, count).Select(_ => Pop()).Reverse()];
            var answer = Answer(called, called.DeclaringType!, given, isNew);
            if (isNew || called is MethodInfo info && info.ReturnType != typeof(void))
                Push(answer ?? new());
        }

        /// <summary>Hands on what a method is given, and says what comes back; null for what is no word or comes from elsewhere.</summary>
        Place? Answer(MethodBase called, Type type, List<Place> given, bool isNew)
        {
            // The order of the cases matters: trees and the element helpers come before IsOwn,
            // which would otherwise link them like any other method of this assembly.
            if (type == typeof(JsonTree))
                return Tree(called, given);
            // A delegate is made from an object and a function. Handing on the function lets List
            // see it later; what an invoked delegate returns stays unknown.
            if (typeof(Delegate).IsAssignableFrom(type))
                return isNew ? given[1] : null;
            if (type.Name == "<PrivateImplementationDetails>")
                return called.Name.EndsWith("ElementRef")
                    ? new() { Element = (given[0], given.ElementAtOrDefault(1)?.Number ?? 0) } : given.FirstOrDefault();
            if (IsOwn(called))
            {
                for (var i = 0; i < given.Count; i++)
                    flow.Argument(called, called.IsStatic || isNew ? i + 1 : i).Take(given[i]);
                // What the method writes to a ref or out parameter flows back to the caller's
                // place.
                foreach (var (place, parameter) in given.TakeLast(called.GetParameters().Length).Zip(called.GetParameters()))
                    if (parameter.ParameterType.IsByRef)
                        place.Take(flow.Argument(called, parameter.Position + 1));
                // A new object is unknown as a whole, since its fields have places of their own.
                // For the end method the arguments are linked above and only the result is cut
                // off.
                return isNew || called == flow.m_end ? null : flow.Result(called);
            }
            // A single argument with parts is a list whose elements are joined; otherwise the
            // arguments themselves are.
            if (type == typeof(string))
                return called.Name == "Concat" ? Join(given is [{ Parts.Count: > 0 } list] ? [.. list.Parts.Values] : given) : null;
            if (type.Name == "DefaultInterpolatedStringHandler")
            {
                if (called.Name.StartsWith("Append"))
                    m_joins[given[0]] = [.. m_joins.GetValueOrDefault(given[0]) ?? [], given[1]];
                // Taking the parts out lets the same variable begin afresh with the next string.
                return called.Name.StartsWith("ToString") && m_joins.Remove(given[0], out var parts) ? Join(parts) : null;
            }
            return type.Namespace is "System" or "System.Linq" || type.Namespace!.StartsWith("System.Collections")
                ? List(called, type.Name, given, isNew) : null;

            Place Join(List<Place> parts) => new() { Joined = parts, Where = Where };
        }

        /// <summary>Trees take along what windows shall say. Their other parts hold all kinds of things under the same names.</summary>
        Place? Tree(MethodBase called, List<Place> given)
        {
            // Names and values alternate: 0 is a name, 1 its value, 2 the next name. The loop ends
            // at the first missing value.
            if (called.Name == "Create")
                for (var i = 0; given[0].Parts.TryGetValue($"{i + 1}", out var value); i += 2)
                    Part(given[0].Parts.GetValueOrDefault($"{i}"))?.Take(value);
            else if (!called.IsStatic && given.Count > 1 && Part(given[1]) is { } part)
                if (called.Name.Contains("Get") || called.Name == "get_Item")
                    return new Place().Take(part).Take(new());
                else if (given.Count > 2)
                    part.Take(given[2]);
            return null;

            // Only a constant path counts, and only its last name: "title.desc" fits, "desc.title"
            // does not. All trees share this one place, so a text set in one may arrive wherever
            // another is read.
            Place? Part(Place? path) => path?.Words?.Split('.')[^1] is "content" or "desc" or "msg" ? flow.Of(Said) : null;
        }

        /// <summary>Lists, tables and queries give back what they were given; a lambda sees it on the way.</summary>
        Place List(MethodBase called, string type, List<Place> given, bool isNew)
        {
            var isTable = type.Contains("Dictionary") || called.Name == "GetValueOrDefault";
            if (type.StartsWith("ValueTuple`") || type.StartsWith("KeyValuePair`") && isNew)
            {
                // The part names must match those asked for later: Item1 is the field name that
                // ldfld uses, Key and Value are what the cases below take.
                var pair = new Place();
                foreach (var (i, half) in given.TakeLast(called.GetParameters().Length).Index())
                    pair.Parts[type[0] == 'V' ? $"Item{i + 1}" : i == 0 ? Key : Value] = half;
                // A constructor called on an address returns nothing, so the variable behind the
                // address takes the pair.
                if (!isNew)
                    given[0].Take(pair);
                return pair;
            }
            switch (called.Name)
            {
                // Each entry is a further source of the table, so entries add up even under the
                // same key.
                case "set_Item" or "Add" or "TryAdd" when isTable && given.Count == 3:
                    return given[0].Take(new() { Parts = { [Key] = given[1], [Value] = given[2] } });
                // The key is not compared: any value of the table may come back, and so may a
                // default given as third argument.
                case "get_Item" or "GetValueOrDefault" when isTable:
                    return given.Skip(2).Aggregate(new Place().Take(given[0], Value), static (all, other) => all.Take(other));
                case "TryGetValue" when isTable:
                    return given[2].Take(given[0], Value);
                case "get_Key" or "get_Keys":
                    return new Place().Take(given[0], Key);
                // The Value of other types, such as Nullable, has no part of that name and goes on
                // to the general case below.
                case "get_Value" or "get_Values" when isTable || type.StartsWith("KeyValuePair`"):
                    return new Place().Take(given[0], Value);
                case "Deconstruct":
                    given[1].Take(given[0], Key);
                    return given[2].Take(given[0], Value);
            }
            // For names.Select(f), things holds the names. They reach the argument of f, and the
            // result takes both the names and what f returns.
            var (result, things) = (new Place(), new Place());
            given.FindAll(static one => one.Function is null).ForEach(one => things.Take(one));
            result.Take(things);
            foreach (var function in given.Select(static one => one.Function).OfType<MethodBase>())
            {
                for (var i = 0; i < function.GetParameters().Length; i++)
                    flow.Argument(function, i + 1).Take(things);
                result.Take(flow.Result(function));
            }
            // A method called on an object may store what it is given, as Add does, so the object
            // takes the other arguments.
            if (!called.IsStatic && !isNew)
                foreach (var one in given.Skip(1))
                    given[0].Take(one);
            return result;
        }
    }
}
