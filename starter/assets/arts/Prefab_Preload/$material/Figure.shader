name: Figure
properties:
  _Color "1 1 1 1"
  _Glow
  _Grey
  _Dissolve
  _t
