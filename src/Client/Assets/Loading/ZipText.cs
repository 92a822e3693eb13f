namespace Crownmere;

/// <summary>The text of a file in an archive.</summary>
public sealed record ZipText(string text);

/// <summary>The bytes of a file in an archive.</summary>
public sealed record ZipBinary(byte[] bytes);
