/*
 * Builds a linked OpenGL program from embedded shader sources and sets its uniforms. The
 * constructor compiles both stages through Compile, which puts the switches in front of the text
 * that Read assembles from a file and its includes. A failure to compile or link throws with the
 * driver's log. Use must come before Set, because uniforms go to whichever program is current.
 */
using System.Numerics;
using System.Text.RegularExpressions;
using Silk.NET.OpenGL;

namespace Velmor.Engine.Rendering.Gpu;

/// <summary>A vertex and a fragment shader from the Shaders folder, compiled with some switches on.</summary>
internal sealed partial class ShaderProgram
{
    // The same places for every program, so that one vertex layout serves all of them.
    private static readonly string[] s_attributes = ["position", "normal", "outline", "colour", "traits", "texturePlace", "corner"];

    private readonly GL _gl;
    private readonly uint _id;
    private readonly Dictionary<string, int> _places = [];

    public ShaderProgram(GL gl, string vertex, string fragment, params string[] switches)
    {
        _gl = gl;
        _id = gl.CreateProgram();
        uint[] parts = [Compile(ShaderType.VertexShader, vertex, switches), Compile(ShaderType.FragmentShader, fragment, switches)];
        foreach (uint part in parts)
            gl.AttachShader(_id, part);
        // Places take effect only at linking, so they are bound before it. The index is the place:
        // "colour" gets 3, as the layout in MeshStore expects.
        for (uint i = 0; i < s_attributes.Length; i++)
            gl.BindAttribLocation(_id, i, s_attributes[i]);
        gl.LinkProgram(_id);
        if (gl.GetProgram(_id, ProgramPropertyARB.LinkStatus) == 0)
            throw new InvalidOperationException($"{vertex} and {fragment} do not fit together: {gl.GetProgramInfoLog(_id)}");
        foreach (uint part in parts)
            gl.DeleteShader(part);
    }

    public void Use() => _gl.UseProgram(_id);

    public void Set(string name, float value) => _gl.Uniform1(Place(name), value);

    public void Set(string name, int value) => _gl.Uniform1(Place(name), value);

    public void Set(string name, Vector3 value) => _gl.Uniform3(Place(name), value.X, value.Y, value.Z);

    public void Set(string name, Vector4 value) => _gl.Uniform4(Place(name), value.X, value.Y, value.Z, value.W);

    public unsafe void Set(string name, in Matrix4x4 value)
    {
        // Nothing is transposed: Matrix4x4 is stored row by row for row vectors, which OpenGL
        // reads as the columns of the same transform for column vectors.
        fixed (Matrix4x4* matrix = &value)
            _gl.UniformMatrix4(Place(name), 1, false, (float*)matrix);
    }

    public unsafe void Set(string name, ReadOnlySpan<Matrix4x4> values)
    {
        fixed (Matrix4x4* matrices = values)
            _gl.UniformMatrix4(Place(name), (uint)values.Length, false, (float*)matrices);
    }

    private int Place(string name)
    {
        // A name the linked program does not use yields -1, which is remembered too; OpenGL
        // ignores values set there.
        if (!_places.TryGetValue(name, out int place))
            _places[name] = place = _gl.GetUniformLocation(_id, name);
        return place;
    }

    private uint Compile(ShaderType type, string file, string[] switches)
    {
        uint shader = _gl.CreateShader(type);
        // The version has to come first, so the switches follow it: SKINNED becomes "#define
        // SKINNED" on the second line.
        _gl.ShaderSource(shader, "#version 330\n" + string.Concat(switches.Select(s => $"#define {s}\n")) + Read(file));
        _gl.CompileShader(shader);
        if (_gl.GetShader(shader, ShaderParameterName.CompileStatus) == 0)
            throw new InvalidOperationException($"{file} does not compile: {_gl.GetShaderInfoLog(shader)}");
        return shader;
    }

    private static string Read(string file)
    {
        using var stream = typeof(ShaderProgram).Assembly.GetManifestResourceStream("Shaders/" + file)
            ?? throw new FileNotFoundException($"There is no shader {file}");
        // Each include is replaced by its file's text, read the same way, so includes may nest but
        // must not form a circle.
        return Include().Replace(new StreamReader(stream).ReadToEnd(), match => Read(match.Groups[1].Value));
    }

    [GeneratedRegex("#include \"(.+?)\"")]
    private static partial Regex Include();
}
