/*
 * Uploads a figure's vertices and indices once, together with a vertex array that remembers their
 * layout, so that Draw only has to bind that array. The caller binds the shader program before and
 * disposes of the buffers after.
 */
using Crownmere.Engine.Figures;
using Raylib_cs;

namespace Crownmere.App;

/// <summary>A mesh on the graphics card.</summary>
sealed unsafe class MeshBuffer : IDisposable
{
    readonly uint m_array, m_vertices, m_indices;
    readonly int m_count;

    public MeshBuffer(FigureMesh mesh)
    {
        m_count = mesh.Indices.Length;
        m_array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(m_array);
        fixed (MeshVertex* data = mesh.Vertices) m_vertices = Rlgl.LoadVertexBuffer(data, mesh.Vertices.Length * sizeof(MeshVertex), false);
        // Has to happen while the vertex array is bound, since that array records which index
        // buffer belongs to it.
        fixed (ushort* data = mesh.Indices) m_indices = Rlgl.LoadVertexBufferElement(data, m_count * sizeof(ushort), false);
        ReadOnlySpan<(int Parts, int Type)> fields =
            [(3, Rlgl.FLOAT), (3, Rlgl.FLOAT), (3, Rlgl.FLOAT), (2, Rlgl.FLOAT), (4, Rlgl.UNSIGNED_BYTE)];
        // Grows by the bytes of each field, giving 0, 12, 24, 36 and 44; the fields must match the
        // order and packing of MeshVertex.
        var offset = 0;
        for (var i = 0; i < fields.Length; i++)
        {
            Rlgl.SetVertexAttribute((uint)i, fields[i].Parts, fields[i].Type, false, sizeof(MeshVertex), offset);
            Rlgl.EnableVertexAttribute((uint)i);
            offset += fields[i].Parts * (fields[i].Type == Rlgl.FLOAT ? sizeof(float) : 1);
        }
        Rlgl.DisableVertexArray();
    }

    public void Draw()
    {
        Rlgl.EnableVertexArray(m_array);
        Rlgl.DrawVertexArrayElements(0, m_count, null);
    }

    public void Dispose()
    {
        Rlgl.UnloadVertexArray(m_array);
        Rlgl.UnloadVertexBuffer(m_vertices);
        Rlgl.UnloadVertexBuffer(m_indices);
    }
}
