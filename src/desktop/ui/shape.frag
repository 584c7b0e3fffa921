#version 330

in vec2 uv;
in vec2 local;
in vec4 ink;
in vec4 inside;
flat in float perUnit;
flat in vec4 vForm;      // kind, growth, softness, spread
flat in vec2 vState;     // grey, sweep
uniform sampler2D sheet;
out vec4 colour;

void main()
{
    float distance = (128.0 / 255.0 - texture(sheet, uv).r) * vForm.w - vForm.y;
    float soft = clamp(0.5 - 0.5 * distance / max(vForm.z, 0.001), 0.0, 1.0);
    float shown = vForm.z > 0.0 ? soft * soft * (3.0 - 2.0 * soft) : clamp(0.5 - distance * perUnit, 0.0, 1.0);
    if (vState.y < 1.0) shown *= step(fract(atan(local.x, -local.y) / 6.2831853), vState.y);
    vec4 cut = clamp(inside, 0.0, 1.0);
    colour = ink * (shown * cut.x * cut.y * cut.z * cut.w);
}
