using System.Numerics;
using System.Text;
using Raylib_cs;

namespace Skarn.Desktop;

/// <summary>A compiled shader, with the place of each input found once.</summary>
sealed unsafe class GpuShader
{
    const int Unknown = -2;

    // Row 0 of every picture is its top. The window counts its rows from below, so there the picture stands as it is.
    const string VertexHead = """
        #version 330
        uniform vec4 canvas;
        void place(vec4 clip) { gl_Position = vec4(clip.x, clip.y * canvas.z, clip.zw); }

        """;
    const string FragmentHead = """
        #version 330
        layout(location = 0) out vec4 color;

        """;

    readonly uint _id;
    readonly List<int> _locations = [];
    readonly List<int> _slots = [];
    int _slotCount;

    public GpuShader(Shader shader)
    {
        fixed (byte* vertex = Encoding.ASCII.GetBytes(VertexHead + shader.Vertex + '\0'), fragment = Encoding.ASCII.GetBytes(FragmentHead + shader.Fragment + '\0'))
            _id = Rlgl.LoadShaderCode((sbyte*)vertex, (sbyte*)fragment);
        // The library has told the compiler's words already, and would go on with a shader of its own.
        if (_id == Rlgl.GetShaderIdDefault()) throw new InvalidOperationException($"The graphics device refuses the shader '{shader}'");
    }

    public void Use() => Rlgl.EnableShader(_id);

    public void Set(ShaderInput input, ReadOnlySpan<Vector4> values)
    {
        var location = Locate(input);
        if (location < 0) return;
        fixed (Vector4* first = values) Rlgl.SetUniform(location, first, (int)ShaderUniformDataType.Vec4, values.Length);
    }

    public void Set(ShaderInput input, uint texture)
    {
        var location = Locate(input);
        if (location < 0) return;
        while (_slots.Count <= input.Id) _slots.Add(-1);
        if (_slots[input.Id] < 0) _slots[input.Id] = _slotCount++;
        var slot = _slots[input.Id];
        Rlgl.ActiveTextureSlot(slot);
        Rlgl.EnableTexture(texture);
        Rlgl.SetUniform(location, &slot, (int)ShaderUniformDataType.Int, 1);
    }

    int Locate(ShaderInput input)
    {
        while (_locations.Count <= input.Id) _locations.Add(Unknown);
        if (_locations[input.Id] == Unknown)
            fixed (byte* name = Encoding.ASCII.GetBytes(input.Name + '\0')) _locations[input.Id] = Rlgl.GetLocationUniform(_id, (sbyte*)name);
        return _locations[input.Id];
    }
}
