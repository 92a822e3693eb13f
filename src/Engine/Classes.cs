using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;

namespace Crownmere.Engine;

/// <summary>Finds classes by what they derive from or implement. It loads no others: that would take a tenth of the game's start.</summary>
public static class Classes
{
    /// <summary>One of each class of the assembly that is a T and can be made without arguments.</summary>
    public static IEnumerable<T> Make<T>(Assembly assembly) =>
        Find<T>(assembly).Select(static found => (T)Activator.CreateInstance(found.Type.Value)!);

    /// <summary>All classes of the assembly that are a T, but for abstract ones. Each is loaded when it is first asked for.</summary>
    public static unsafe List<(string Name, Lazy<Type> Type)> Find<T>(Assembly assembly) =>
        assembly.TryGetRawMetadata(out var start, out var length)
            ? new Search(new(start, length), assembly.ManifestModule, typeof(T)).Run() : [];

    sealed class Search(MetadataReader reader, Module module, Type wanted)
    {
        readonly Dictionary<EntityHandle, bool> m_known = [];

        public List<(string, Lazy<Type>)> Run()
        {
            var found = new List<(string, Lazy<Type>)>();
            foreach (var handle in reader.TypeDefinitions)
            {
                var type = reader.GetTypeDefinition(handle);
                if ((type.Attributes & (TypeAttributes.Abstract | TypeAttributes.Interface)) == 0 && IsWanted(handle))
                    found.Add((reader.GetString(type.Name), new(() => Load(handle))));
            }
            return found;
        }

        Type Load(EntityHandle handle) => module.ResolveType(MetadataTokens.GetToken(handle));

        bool IsWanted(EntityHandle handle)
        {
            if (handle.IsNil) return false;
            if (!m_known.TryGetValue(handle, out var answer)) m_known[handle] = answer = Look(handle);
            return answer;
        }

        bool Look(EntityHandle handle)
        {
            // What comes from another assembly is mostly loaded already.
            if (handle.Kind == HandleKind.TypeReference) return Load(handle).IsAssignableTo(wanted);
            var type = reader.GetTypeDefinition((TypeDefinitionHandle)handle);
            // Only loading tells what a generic base is.
            if (type.BaseType.Kind == HandleKind.TypeSpecification) return Load(handle).IsAssignableTo(wanted);
            return wanted.Module == module && wanted.MetadataToken == MetadataTokens.GetToken(handle)
                || IsWanted(type.BaseType)
                || wanted.IsInterface && type.GetInterfaceImplementations()
                    .Any(one => IsInterface(reader.GetInterfaceImplementation(one).Interface));
        }

        bool IsInterface(EntityHandle handle) => handle.Kind != HandleKind.TypeSpecification && IsWanted(handle);
    }
}
