using System.Runtime.InteropServices;
using Raylib_cs;

namespace Crownmere.App;

/// <summary>Functions of the graphics library that Raylib has loaded but doesn't pass on.</summary>
static unsafe class GraphicsLibrary
{
    const int NameOfRenderer = 0x1F01;

    static readonly nint s_raylib = NativeLibrary.Load("raylib", typeof(Raylib).Assembly, null);

    /// <summary>The graphics card, or the program that does its work.</summary>
    public static string Renderer { get; } =
        Marshal.PtrToStringUTF8(((delegate* unmanaged<int, nint>)Find("GetString"))(NameOfRenderer)) ?? "";

    public static nint Find(string function) => *PlaceOf(function);

    /// <summary>Raylib keeps each function in an exported variable, and calls what stands there.</summary>
    public static nint* PlaceOf(string function) => (nint*)NativeLibrary.GetExport(s_raylib, "glad_gl" + function);
}
