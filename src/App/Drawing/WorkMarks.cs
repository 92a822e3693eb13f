using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Crownmere.App;

/// <summary>
/// Holds marks behind the latest pieces of work. Mesa's software drawing lets go of its own mark as soon as a piece is done, while the thread
/// that did it still writes there: on a busy machine the program crashed. A mark that somebody else holds too stays whole.
/// </summary>
static unsafe class WorkMarks
{
    const int Kept = 512, AllIsDone = 0x9117;

    static readonly nint[] s_marks = new nint[Kept];

    static delegate* unmanaged<int, uint, void> s_bindFrame;
    static delegate* unmanaged<int, int, nint> s_mark;
    static delegate* unmanaged<nint, void> s_forget;
    static int s_next;

    /// <summary>False where a graphics card draws, which needs none.</summary>
    public static bool AreKept => s_mark is not null;

    /// <summary>A piece of work ends wherever drawing goes on in another frame buffer. From now on each gets its mark there.</summary>
    public static void Begin()
    {
        if (!GraphicsLibrary.Renderer.Contains("llvmpipe")) return;
        s_mark = (delegate* unmanaged<int, int, nint>)GraphicsLibrary.Find("FenceSync");
        s_forget = (delegate* unmanaged<nint, void>)GraphicsLibrary.Find("DeleteSync");
        var place = GraphicsLibrary.PlaceOf("BindFramebuffer");
        s_bindFrame = (delegate* unmanaged<int, uint, void>)*place;
        *place = (nint)(delegate* unmanaged[Cdecl]<int, uint, void>)&BindFrame;
    }

    /// <summary>Marks the present piece, which ends here.</summary>
    public static void Add()
    {
        if (!AreKept) return;
        ref var mark = ref s_marks[s_next++ % Kept];
        if (mark != 0) s_forget(mark);
        mark = s_mark(AllIsDone, 0);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void BindFrame(int target, uint frame)
    {
        Add();
        s_bindFrame(target, frame);
    }
}
