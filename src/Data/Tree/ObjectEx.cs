namespace Crownmere;

/// <summary>Questions about values of unknown kind.</summary>
public static class ObjectEx
{
    public static bool IsNumber(object? value) =>
        value is int or long or float or double or uint or ulong or short or ushort or byte or sbyte or decimal;
}
