#version 330

// Copies the offscreen texture, pixel for pixel.
in vec4 ink;
uniform sampler2D sheet;
out vec4 colour;

void main() { colour = texelFetch(sheet, ivec2(gl_FragCoord.xy), 0) * ink.a; }
