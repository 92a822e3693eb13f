namespace Crownmere;

/// <summary>Decides what the writer makes of values that JSON doesn't know.</summary>
public interface IJsonSerializerStrategy
{
    bool TrySerializeNonPrimitiveObject(object input, out object? output);
}

/// <summary>Writes "not supported" for callbacks, scene objects and everything else that is not data.</summary>
public sealed class EmptySerialzerStrategy : IJsonSerializerStrategy // sic
{
    public static readonly EmptySerialzerStrategy Instance = new();

    public bool TrySerializeNonPrimitiveObject(object input, out object? output)
    {
        output = "not supported";
        return true;
    }
}
